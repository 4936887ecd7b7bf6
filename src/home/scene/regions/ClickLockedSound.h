#pragma once

/// On a region outdoors: while that is locked, a few quick taps on whatever stands there are answered with a sound.
class ClickLockedSound : public Component {
 public:
  void OnClick();

  bool EnableAudio = true;
  int ClickTimesForAudio = 3;
  float ClickDurationTime = 2;  // seconds that those taps may take
  float ClickIntervalTime = 2;  // seconds of quiet after the sound

 private:
  std::vector<float> _clickTime;  // the last taps since the sound, the oldest first
  float _quietUntil = 0;
};
