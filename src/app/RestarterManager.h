#pragma once
#include "framework/Singleton.h"

/// Leads back to the first scene after a long stay in the background.
class RestarterManager : public MarlowFramework::Singleton<RestarterManager> {
 public:
  void Init();
  bool isReadyToKillGame() const;
  /// Waits for the end of a scene switch that is under way.
  void KillAndRestartGame();
  PROPERTY double KillGameTimeLimit() const;  // seconds
  /// In the first scene, where the player's record may still be another one's.
  static bool IsInFirstScene();

 protected:
  void OnPause(bool pause) override;

 private:
  Routine RestartAfterSwitch();
  static void ShowCanvasAgain();

  int LastSwitchOutDate = 0;
  bool isReadyToCheck = false;
  Running _waiting;
};
