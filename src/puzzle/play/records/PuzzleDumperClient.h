#pragma once
#include <condition_variable>
#include <deque>

#include "puzzle/play/records/PuzzleClockDoor.h"

namespace Puzzle {
class ActionCommand;
class PuzzleGameMessage;
}  // namespace Puzzle
namespace engine {
class TcpConnection;
}

/// The level's end of the connection to an agent. One thread sends, one receives; it is started once.
class PuzzleDumperClient {
 public:
  ~PuzzleDumperClient();

  /// Observers hear commands on the puzzle clock.
  void SetObserver(Callback<void(const Puzzle::ActionCommand&)> observer);
  /// A failure is only logged.
  void Start();
  void Stop();
  /// Without a connection it is dropped.
  void SendMessage(const Puzzle::PuzzleGameMessage& message);

 private:
  void SendThreadFunc();
  void ReceiveThreadFunc();
  void NotifyReceiveMessage(const Puzzle::ActionCommand& command);
  void Disconnect();

  Shared<TcpConnection> _client;
  Thread _sendThread;
  Thread _receiveThread;
  PuzzleClockDoor _door;
  Listeners<void(const Puzzle::ActionCommand&)> _callback;

  std::mutex _lock;  // of all below
  std::condition_variable _news;
  std::deque<Bytes> _messageQueue;  // the first stays while it is being sent
  bool _runningFlag = false;
};
