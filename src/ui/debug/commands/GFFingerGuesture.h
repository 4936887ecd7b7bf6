#pragma once

/// The way into the command panel: a picture that is seen, and takes presses, for three seconds after a long press.
class GFFingerGuesture : public Component {
 public:
  void OnLongPress();

 private:
  void Show(bool shown);
  bool showedFinger = false;
};
