#pragma once

/// Used on outdoor regions. Plays a sound after a few quick taps on facilities of the region while it is locked.
class ClickLockedSound : public Component {
 public:
  void OnClick();

  bool EnableAudio = true;
  int ClickTimesForAudio = 3;
  float ClickDurationTime = 2;  // the taps must come within so many seconds
  float ClickIntervalTime = 2;  // after the sound, taps are ignored for so many seconds

 private:
  std::vector<float> _clickTime;  // times of the taps since the last sound, the oldest first
  float _quietUntil = 0;
};
