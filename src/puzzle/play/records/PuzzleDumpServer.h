#pragma once
#include <condition_variable>

#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/play/records/PuzzleClockAccess.h"

namespace Puzzle {
class ActionCommand;
}
namespace engine {
class TcpConnection;
class TcpListener;
}  // namespace engine

/// An agent that plays a level automatically. It replays a list of swaps or, without a list, makes the move with the
/// highest score. If the agent is connected by a socket, the frame in which a move arrives is not deterministic. For a
/// reproducible play, call GetCommand() directly.
class PuzzleDumpServer : public Component {
 public:
  // Default values. PuzzleDumperConfig has the values that are used.
  static constexpr const char* IP_ADDRESS = "127.0.0.1";
  static constexpr int PORT = 8886;

  /// Starts the socket server. It answers each message of each client with one command. It replays the swaps in
  /// `qrvlLog`, or else those of record number `localDumpLogIndex`. If neither exists, it chooses its own moves. Throws
  /// if the port is in use.
  void StatServer(int localDumpLogIndex, const std::string& qrvlLog);
  /// Returns the next move. Returns a swap of cell 0 with itself if no move is possible at the moment, and null if the
  /// list of swaps is used up.
  Shared<Puzzle::ActionCommand> GetCommand();
  /// Waits until the board is ready for a move or the level has ended, but not longer than this number of steps.
  /// Scripts use this because it is faster than a loop in the script. If the script runs in
  /// PuzzleGameMain::StartRoutine(), the level plays the same at any frame rate.
  Routine WaitUntilReadyForTurn(int steps);
  /// True if the last WaitUntilReadyForTurn() ended because the board was ready for a move.
  bool IsReadyForTurn() const;

  std::optional<std::vector<FastVector2Int>> commandQueue;  // swaps to replay; x and y are the indices of two cells
  /// Read when the server starts. If true, the server makes no moves. Instead the key F saves the level, and L loads
  /// that save.
  static inline bool TestsSaving = false;

 protected:
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  /// Removes the next swap from commandQueue and returns it. Returns null if no swap is left.
  Shared<Puzzle::ActionCommand> GetPredefinedCommand();
  /// Returns the result of GetCommand(), and logs the move.
  Shared<Puzzle::ActionCommand> GenerateCommand();

  // These functions run on the server's own threads.
  void ListenClientConnect(bool testsSaving);
  /// Answers each message of a client with a command, until the connection ends.
  void ReceiveMessage(TcpConnection& client);
  Shared<Puzzle::ActionCommand> AwaitCommand();
  /// Fetches a save from the client when F is pressed, and sends that save back when L is pressed.
  void TestSaveLoad(TcpConnection& client);
  enum class SaveTestKey { Save, Load };
  std::optional<SaveTestKey> AwaitSaveTestKey();

  int _idleStepCount = 0;

  Shared<TcpListener> _listener;
  Thread _listenForClientThread;
  // While the listening thread runs, no other thread may use these fields.
  std::vector<Shared<TcpConnection>> _clients;
  std::vector<Thread> _clientConnectThreads;
  PuzzleClockAccess _mainThreadQueue;

  std::mutex _lock;  // protects all fields below, and the answers that threads wait for
  std::condition_variable _stateChanged;
  bool _runningFlag = false;
  bool isPressSave = false;
  bool isPressLoad = false;
};
