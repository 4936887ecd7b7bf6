#include "app/PlayedTime.h"

#include "engine/core/time/Replay.h"
#include "engine/files/Files.h"
#include "engine/files/text/Date.h"

namespace {

constexpr int64_t Minute = 60 * Clock::TicksPerSecond, Decade = 5'256'000 * Minute;

}  // namespace

PlayedTime::PlayedTime(const std::string& dataFolder, int clock) : _file(dataFolder + "/clock") {
  const int64_t asked = clock > 0 ? Date::UtcFromUnix(clock).Ticks() : Clock::UtcTicks();
  const int64_t reached = std::atoll(Files::ReadText(_file).value_or("").c_str());
  startTicks =
      reached > asked && reached < asked + Decade ? reached : asked;  // frames never come further: it is damaged
  startTicks -= startTicks % Clock::TicksPerSecond;                   // levels take their seed from the milliseconds
  startBoot = startTicks / Clock::TicksPerSecond;
  zoneSeconds = Clock::Zone(startTicks);
  KeepAhead();
}

double PlayedTime::InFrame() const { return IsInStep() ? 0 : _device.Real() - _frameBegan; }

/// A frame that has taken longer than it should has moved the clock so far.
void PlayedTime::Advance(double seconds) {
  SteppedTime::Advance(std::max(seconds, InFrame()));
  _frameBegan = _device.Real();
  if (UtcTicks() >= _kept) KeepAhead();
}

/// A file that is written each minute, not each frame, names the end of that minute.
void PlayedTime::KeepAhead() {
  _kept = UtcTicks() + Minute;
  Files::WriteText(_file, std::to_string(_kept));
}
