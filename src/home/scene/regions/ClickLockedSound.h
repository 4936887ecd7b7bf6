#pragma once

/// Used on outdoor regions. Plays a sound after a few quick taps on facilities of the region while it is locked.
class ClickLockedSound : public Component {
 public:
  void OnClick();

  bool EnableAudio = true;
  int ClickTimesForAudio = 3;
  float ClickDurationTime = 2;  // maximum time from the first tap to the last, in seconds
  float ClickIntervalTime = 2;  // how long taps are ignored after the sound, in seconds

 private:
  std::vector<float> _clickTime;  // times of the taps since the last sound, the oldest first
  float _quietUntil = 0;
};
