#pragma once

/// Counts the time in the foreground, and reports its whole seconds whenever the game leaves it.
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
