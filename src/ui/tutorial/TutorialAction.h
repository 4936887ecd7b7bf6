#pragma once
#include "engine/script/ScriptTable.h"
#include "puzzle/play/input/GameTutorialEvent.h"

/// A step of a tutorial, which a Lua class carries out. The static functions are for these Lua classes.
class TutorialAction {
 public:
  /// Throws if there is no Lua class for the action.
  static TutorialAction Create(const std::string& config, int tutorialId, int actionId);
  void Start() const;
  /// Returns true if the event completes the action.
  bool OnGameEvent(const GameTutorialEvent& e) const;

  /// Raises the event that an action is complete, after `waitTime` seconds. If `waitTime` is 0, the event is handled
  /// before this function returns. An event that is still waiting is cancelled when the player leaves the level.
  static void BroadCastActionDone(int tutorialId, int actionId, float waitTime);
  static void SendTutorialEvent(TutorialEventEnum type);

  // ---- Cells are identified by their index on the current board.
  static void ShowNodeHighLight(const ScriptTable& cells, int length);
  static void HideNodeHighLight();
  static void SetLimitedBlocks(const ScriptTable& cells, int length);
  static void ClearLimitedBlocks();
  /// Returns the position in the world, or (0, 0, 0) if there is no such cell.
  static Vector3 GetBlockPosition(int index);

  int TutorialID = 0;
  int ActionID = 0;

 private:
  ScriptTable _luaAction;
};
