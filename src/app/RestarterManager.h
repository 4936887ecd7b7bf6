#pragma once
#include "framework/Singleton.h"

/// Restarts the game when the app is resumed after a long time in the background. After a shorter time, it calls
/// GameRefresh::RefreshAfterPause() instead.
class RestarterManager : public MarlowFramework::Singleton<RestarterManager> {
 public:
  void Init();
  bool isReadyToKillGame() const;
  /// Restarts the game. If the scene is being changed, waits until that has ended.
  void KillAndRestartGame();
  PROPERTY double KillGameTimeLimit() const;  // seconds in the background until the game restarts
  /// True in the first scene. The save that is loaded there may still belong to another player.
  static bool IsInFirstScene();

 protected:
  void OnPause(bool pause) override;

 private:
  Routine RestartAfterSwitch();
  static void ShowCanvasAgain();
  int SecondsAway() const;

  int LastSwitchOutDate = 0;
  bool isReadyToCheck = false;
  Running _restartRoutine;
};
