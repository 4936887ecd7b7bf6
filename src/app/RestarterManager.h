#pragma once
#include "framework/Singleton.h"

/// Restarts the game when the app is resumed after a long time in the background. After a shorter time, it calls
/// GameRefresh::RefreshAfterPause() instead.
class RestarterManager : public MarlowFramework::Singleton<RestarterManager> {
 public:
  /// Forgets when the app last went to the background. Called when the save is loaded.
  void Init();
  /// True if KillGameTimeLimit() has passed since the app went to the background.
  bool isReadyToKillGame() const;
  /// Loads the game again from its first scene, in the same process. Waits for the end of a scene change.
  void KillAndRestartGame();
  PROPERTY double KillGameTimeLimit() const;  // seconds in the background until the game restarts
  /// True in the first scene. The save that is loaded there may still belong to another player, and scripts that
  /// listen for events may not be loaded yet.
  static bool IsInFirstScene();

 protected:
  void OnPause(bool pause) override;

 private:
  Routine RestartAfterSceneSwitch();
  static void ShowCanvasAgain();
  int SecondsAway() const;

  int LastSwitchOutDate = 0;
  bool isReadyToCheck = false;
  Running _restartRoutine;
};
