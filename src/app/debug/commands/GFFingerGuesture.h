#pragma once

/// The picture that opens the testers' command panel. It is invisible, and only appears for three seconds after a long
/// press. Only then can it be pressed.
class GFFingerGuesture : public Component {
 public:
  void OnLongPress();

 private:
  void Show(bool shown);
  bool showedFinger = false;
};
