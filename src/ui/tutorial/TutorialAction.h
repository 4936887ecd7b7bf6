#pragma once
#include "engine/script/ScriptTable.h"
#include "puzzle/play/input/GameTutorialEvent.h"

/// A step of a tutorial, carried out by a script. The static operations are what such scripts need of the game.
class TutorialAction {
 public:
  /// An error when the scripts have no such class.
  static TutorialAction Create(const std::string& config, int tutorialId, int actionId);
  void Start() const;
  /// Whether the action is done.
  bool OnGameEvent(const GameTutorialEvent& e) const;

  /// Without a wait the driver hears it inside the call. Leaving a level drops one that still waits.
  static void BroadCastActionDone(int tutorialId, int actionId, float waitTime);
  static void SendTutorialEvent(TutorialEventEnum type);

  // ---- Cells go by their index on the current board. One that is not there is logged and passed over.
  static void ShowNodeHighLight(const ScriptTable& cells, int length);
  static void HideNodeHighLight();
  static void SetLimitedBlocks(const ScriptTable& cells, int length);
  static void ClearLimitedBlocks();
  /// In the world; the origin for no cell.
  static Vector3 GetBlockPosition(int index);

  int TutorialID = 0;
  int ActionID = 0;

 private:
  ScriptTable _luaAction;
};
