#pragma once
#include <condition_variable>
#include <deque>

#include "puzzle/play/records/PuzzleClockAccess.h"

namespace Puzzle {
class ActionCommand;
class PuzzleGameMessage;
}  // namespace Puzzle
namespace engine {
class TcpConnection;
}

/// The level's side of the connection to an agent (a program that plays the level). One thread sends, another one
/// receives. Call Start() only once.
class PuzzleDumperClient {
 public:
  ~PuzzleDumperClient();

  /// Sets the function that gets the commands of the agent (the program that plays the level). It is called on the main
  /// thread, while a level is running.
  /// Another call adds a second function and keeps the first one.
  void SetObserver(Callback<void(const Puzzle::ActionCommand&)> observer);
  /// Connects to the agent (the program that plays the level). A failure is only logged.
  void Start();
  void Stop();
  /// Drops the message if there is no connection.
  void SendMessage(const Puzzle::PuzzleGameMessage& message);

 private:
  void SendThreadFunc();
  void ReceiveThreadFunc();
  void NotifyReceiveMessage(const Puzzle::ActionCommand& command);
  void Disconnect();

  Shared<TcpConnection> _client;
  Thread _sendThread;
  Thread _receiveThread;
  PuzzleClockAccess _mainThreadQueue;
  Listeners<void(const Puzzle::ActionCommand&)> _callback;

  std::mutex _lock;  // protects all fields below
  std::condition_variable _stateChanged;
  std::deque<Bytes> _messageQueue;  // the first message stays here until it is sent
  bool _runningFlag = false;
};
