#include "app/OffscreenTime.h"

#include "engine/core/time/Replay.h"
#include "engine/files/text/Date.h"

namespace {

constexpr int64_t Minute = 60 * Clock::TicksPerSecond, Decade = 5'256'000 * Minute;
constexpr int Digits = 20;  // enough for every int64_t
constexpr int64_t FirstUpTime = 1000 * Clock::TicksPerSecond;

}  // namespace

OffscreenTime::OffscreenTime(const std::string& dataFolder, int clock)
    : _file(FileStream::Open(dataFolder + "/clock", FileStream::Mode::Save)) {
  const int64_t asked = clock > 0 ? Date::UtcFromUnix(clock).Ticks() : Clock::UtcTicks();
  uint8_t text[2 * Digits] = {};
  if (_file) _file->Read(text);
  const std::string noted(text, std::end(text));
  const int64_t reached = std::atoll(noted.substr(0, Digits).c_str());
  // If the stored time is more than ten years ahead, the file is damaged.
  startTicks = reached > asked && reached < asked + Decade ? reached : asked;
  // Start at a whole second. Levels use the clock's milliseconds as their random seed, so a repeated run gets the same
  // boards.
  startTicks -= startTicks % Clock::TicksPerSecond;
  _bootTime = std::atoll(noted.substr(Digits).c_str());
  if (_bootTime > startTicks || _bootTime < startTicks - Decade) _bootTime = startTicks - FirstUpTime;
  startBoot = (startTicks - _bootTime) / Clock::TicksPerSecond;
  zoneSeconds = Clock::ZoneSeconds(startTicks);
  SaveTimeOneMinuteAhead();
}

double OffscreenTime::SecondsInFrame() const { return IsDeterministic() ? 0 : _device.Real() - _frameBegan; }

/// Sets the clock to the exact start of the next frame, however long the last frame really took.
void OffscreenTime::Advance(double seconds) {
  SteppedTime::Advance(seconds);
  _frameBegan = _device.Real();
  if (UtcTicks() >= _storedTime) SaveTimeOneMinuteAhead();
}

/// Stores the time that the clock will reach in a minute, so that the file is written once a minute and not in each
/// frame. Allocates no memory, because an idle game should not allocate any.
void OffscreenTime::SaveTimeOneMinuteAhead() {
  _storedTime = UtcTicks() + Minute;
  char text[2 * Digits + 1];
  snprintf(text, sizeof text, "%0*ld%0*ld", Digits, _storedTime, Digits, _bootTime);
  if (_file && _file->Seek(0)) _file->Write({reinterpret_cast<uint8_t*>(text), 2 * Digits});
}
