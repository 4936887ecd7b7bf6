#pragma once
#include <condition_variable>

#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/play/records/PuzzleClockDoor.h"

namespace Puzzle {
class ActionCommand;
}
namespace engine {
class TcpConnection;
class TcpListener;
}  // namespace engine

/// The agent that plays a level by itself, or replays a list of swaps. It is greedy and likes what a plane would like.
/// Over a socket its moves come in whatever frame the threads allow: for a play that repeats, ask GetCommand directly.
class PuzzleDumpServer : public Component {
 public:
  // By default. What counts stands in PuzzleDumperConfig.
  static constexpr const char* IP_ADDRESS = "127.0.0.1";
  static constexpr int PORT = 8886;

  /// Answers every frame of every client with one command. It replays the text, or else the record of that number, if
  /// there is one. Throws when the port is taken.
  void StatServer(int localDumpLogIndex, const std::string& qrvlLog);
  /// 0 and 0 while the player may not act or the board has no move; none when the list is used up.
  Shared<Puzzle::ActionCommand> GetCommand();
  /// For scripts, whose own wait costs more than a step of the board. Ends when the board waits for a move, when the
  /// level has ended, and after so many steps at the latest. Among the level's own routines it plays the same at any
  /// frame rate.
  Routine AwaitTurn(int steps);
  bool HasTurn() const;

  std::optional<std::vector<FastVector2Int>> commandQueue;  // x and y are the indices of two cells
  static inline bool TestsSaving = false;  // an agent started now makes no moves: the key F saves, and L loads

 protected:
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  Shared<Puzzle::ActionCommand> GetPredefinedCommand();
  Shared<Puzzle::ActionCommand> GenerateCommand();

  // On its threads.
  void ListenClientConnect(bool testsSaving);
  void ReceiveMessage(TcpConnection& client);
  Shared<Puzzle::ActionCommand> AwaitCommand();
  void TestSaveLoad(TcpConnection& client);
  std::optional<bool> AwaitKey();

  int _stillSteps = 0;

  Shared<TcpListener> _listener;
  Thread _listenForClientThread;
  // The listening thread's, until it has ended.
  std::vector<Shared<TcpConnection>> _clients;
  std::vector<Thread> _clientConnectThreads;
  PuzzleClockDoor _door;

  std::mutex _lock;  // of all below, and of the commands that threads wait for
  std::condition_variable _news;
  bool _runningFlag = false;
  bool isPressSave = false;
  bool isPressLoad = false;
};
