#pragma once

/// Plays a sound some time after the start of its effect.
class AudioInFx : public Component {
 public:
  void Restart();

  std::string AudioEvent;
  float Delay = 0;

 private:
  void Post();
};
