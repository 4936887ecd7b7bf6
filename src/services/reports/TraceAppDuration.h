#pragma once

/// Measures how long the game is in the foreground. Reports the seconds each time the game goes to the background.
class TraceAppDuration {
 public:
  void Enable();
  void Tick(float deltaTime);
  void ApplicationFocus(bool hasFocus);
  void ApplicationPause(bool pauseStatus);
  void SetIsForeBackground();

 private:
  bool _isFocus = false;
  bool _isPause = false;
  bool _isForegroud = false;
  float _foregroudTime = 0;
};
