#pragma once
#include "framework/Singleton.h"

/// Brings the player up to date as he takes the game out of his pocket. After a long stay there it begins anew.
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
  int SecondsAway() const;

  int LastSwitchOutDate = 0;
  bool isReadyToCheck = false;
  Running _waiting;
};
