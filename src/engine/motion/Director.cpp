#include "engine/motion/Director.h"

namespace engine {

void Director::OnEnabled() {
  if (PlayOnWake) Play();
}

void Director::Play() {
  _time = 0;
  _playing = static_cast<bool>(Source);
}

void Director::Stop() {
  if (std::exchange(_playing, false)) Stopped.Raise();
}

void Director::OnFrame() {
  if (!_playing) return;
  _time += Clock::Delta();
  if (!Source || _time >= Source->Length) Stop();
}

}  // namespace engine
