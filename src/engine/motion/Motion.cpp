#include "engine/motion/Motion.h"

namespace engine {

bool Motion::MoveTo(float now) {
  if (now < delay && !_started) return false;
  if (!std::exchange(_started, true)) {
    Read();
    WithBorder("the start of a tween", [&] { whenStarted(); });
    if (ended || Gone()) return false;
  }
  // Passes of no length would never end.
  float way = passes == 1 ? Length() : std::max(Length(), 0.001f), gone = std::max(now - delay, 0.0f);
  bool over = passes > 0 && gone >= way * static_cast<float>(passes);
  int pass = over ? passes - 1 : way > 0 ? static_cast<int>(gone / way) : 0;
  for (; _pass < pass; ++_pass) {
    Write(engine::Eased(ease, ShareAtEndOf(_pass)));
    if (!backAndForth) BeginPass();
  }
  float share = over ? ShareAtEndOf(pass) : (gone - static_cast<float>(pass) * way) / way;
  if (!over && backAndForth && pass % 2) share = 1 - share;
  Write(engine::Eased(ease, share));
  WithBorder("the step of a tween", [&] { whenStepped(); });
  return over && !ended && !Gone();
}

void Motion::Rewind() {
  _started = false;
  _pass = 0;
  ended = false;
  BeginPass();
}

void Complete(Motion& motion) {
  motion.ended = true;
  WithBorder("the end of a tween", [&] { motion.whenComplete(); });
  WithBorder("the end of a tween", [&] { motion.whenOver(); });
}

}  // namespace engine
