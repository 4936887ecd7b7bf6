#pragma once

/// A sound that comes some time after its effect has started.
class AudioInFx : public Component {
 public:
  void Restart();

  std::string AudioEvent;
  float Delay = 0;

 private:
  void Post();
};
