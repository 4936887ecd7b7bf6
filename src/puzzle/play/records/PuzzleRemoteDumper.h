#pragma once
#include "puzzle/play/records/IPuzzleDumpWorker.h"

class GameEndEvent;
class GameIdleEvent;
class GameSwitchFailEvent;
class PuzzleDumper;
class PuzzleDumperClient;
namespace Puzzle {
class ActionCommand;
}

/// Lets an agent (a program) play the level. Tells the agent when the board is at rest, a swap was refused or the level
/// has ended, and carries out the agent's commands.
class PuzzleRemoteDumper : public IPuzzleDumpWorker {
 public:
  /// Starts the built-in agent (the program that plays levels) if PuzzleDumperConfig says so. Throws if the agent's
  /// port is in use.
  explicit PuzzleRemoteDumper(PuzzleDumper& parent);

  void Start() override;
  void Destroy() override;
  void OnActionCommand(const Puzzle::ActionCommand& command);

 private:
  void OnGameIdle(const GameIdleEvent& e);
  void OnGameEnd(const GameEndEvent& e);
  void OnSwitchFail(const GameSwitchFailEvent& e);
  /// Sends the complete state of the running level to the agent (the program that plays the level).
  void SendSaveMessage();

  Shared<PuzzleDumperClient> _client;
};
