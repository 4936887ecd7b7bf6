/*
 * Adds up foreground time per tick and reports it when focus or pause ends the foreground.
 */
#include "services/reports/TraceAppDuration.h"

#include "services/reports/Trackers.h"

void TraceAppDuration::Enable() {
  _isFocus = _isForegroud = true;
  _isPause = false;
}

void TraceAppDuration::Tick(float deltaTime) {
  if (_isForegroud) _foregroudTime += deltaTime;
}

void TraceAppDuration::ApplicationFocus(bool hasFocus) {
  _isFocus = hasFocus;
  SetIsForeBackground();
}

void TraceAppDuration::ApplicationPause(bool pauseStatus) {
  _isPause = pauseStatus;
  SetIsForeBackground();
}

void TraceAppDuration::SetIsForeBackground() {
  const bool was = std::exchange(_isForegroud, _isFocus && !_isPause);
  // Losing focus and then pausing reports once, since the second call finds `was` false. 12.9
  // seconds become 12.
  if (!was || _isForegroud) return;
  const int seconds = static_cast<int>(std::exchange(_foregroudTime, 0));
  Trackers::GameDuration(seconds);
}
