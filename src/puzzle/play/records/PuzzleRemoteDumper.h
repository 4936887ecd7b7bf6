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

/// Tells an agent of every resting board, refused swap and end, and carries out its commands.
class PuzzleRemoteDumper : public IPuzzleDumpWorker {
 public:
  /// Starts the built-in agent, if the settings ask for it; throws when its port is taken.
  explicit PuzzleRemoteDumper(PuzzleDumper& parent);

  void Start() override;
  void Destroy() override;
  void OnActionCommand(const Puzzle::ActionCommand& command);

 private:
  void OnGameIdle(const GameIdleEvent& e);
  void OnGameEnd(const GameEndEvent& e);
  void OnSwitchFail(const GameSwitchFailEvent& e);
  void SendSaveMessage();

  Shared<PuzzleDumperClient> _client;
};
