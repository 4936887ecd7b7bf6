#include "engine/core/time/Clock.h"

#include <chrono>
#include <ctime>

#include "engine/core/time/FrameTime.h"

namespace engine {
namespace {

constexpr int64_t TicksToUnix = 621'355'968'000'000'000;  // ticks from 0001-01-01 to 1970-01-01

DeviceTime device;

double SecondsOf(clockid_t clock) {
  timespec now;
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

TimeSource& Source() { return *frameTime.source.load(std::memory_order_relaxed); }

}  // namespace

constinit FrameTime frameTime{.source = &device};

double DeviceTime::Real() const { return SecondsOf(CLOCK_MONOTONIC); }

int64_t DeviceTime::UtcTicks() const {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, Clock::TicksPerSecond>>;
  return TicksToUnix + std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count();
}

int64_t DeviceTime::BootSeconds() const {
  return std::max<int64_t>(1, static_cast<int64_t>(SecondsOf(CLOCK_BOOTTIME)));
}

int DeviceTime::ZoneSeconds(int64_t utcTicks) const {
  time_t seconds = static_cast<time_t>((utcTicks - TicksToUnix) / Clock::TicksPerSecond);
  tm local;
  tzset();  // reads the time zone again, which may have changed while the game was running
  return localtime_r(&seconds, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
}

int64_t SteppedTime::UtcTicks() const {
  return startTicks + static_cast<int64_t>(std::llround(_real * Clock::TicksPerSecond));
}

int64_t SteppedTime::BootSeconds() const { return startBoot + static_cast<int64_t>(_real); }

void FrameTime::Start(TimeSource& from) {
  source = &from;
  started = from.Real();
  time = delta = realDelta = 0;
  scale = 1;
  fixedSteps = 0;
  ++frame;
}

void FrameTime::UseDeviceTime() { Start(device); }

void FrameTime::AdvanceFrame(double seconds) {
  Source().Advance(seconds);
  realDelta = seconds;
  delta = seconds * scale;
  time += delta;
  ++frame;
}

float Clock::Time() { return static_cast<float>(frameTime.time); }
double Clock::ExactTime() { return frameTime.time; }
float Clock::Delta() { return static_cast<float>(frameTime.delta); }
float Clock::FixedDelta() { return static_cast<float>(FrameTime::FixedStep); }
float Clock::TimeScale() { return frameTime.scale; }
void Clock::SetTimeScale(float scale) { frameTime.scale = std::max(scale, 0.0f); }
double Clock::Real() { return Source().Real() - frameTime.started; }
float Clock::RealDelta() { return static_cast<float>(frameTime.realDelta); }
int Clock::Frame() { return frameTime.frame; }
int64_t Clock::UtcTicks() { return Source().UtcTicks(); }
int64_t Clock::BootSeconds() { return Source().BootSeconds(); }
int Clock::MillisecondOfSecond() { return static_cast<int>(UtcTicks() / (TicksPerSecond / 1000) % 1000); }
int Clock::MonotonicMilliseconds() { return static_cast<int>(static_cast<int64_t>(Source().Real() * 1000)); }
int Clock::ZoneSeconds(int64_t utcTicks) { return Source().ZoneSeconds(utcTicks); }
int Clock::ZoneHours(int64_t utcTicks) { return ZoneSeconds(utcTicks) / 3600; }

void GameClock::StartTiming(Wait& wait) {
  if (wait.What() == Wait::For::Seconds) wait.due = _time.time + wait.Length();
  if (wait.What() == Wait::For::RealSeconds) wait.due = Clock::Real() + wait.Length();
  wait.began = wait.What() == Wait::For::FixedStep ? _time.fixedSteps : _time.frame;
}

bool GameClock::IsOver(Wait& wait) {
  constexpr double Nearly = 1e-5;  // for rounding errors: three frames of 0.1 s are not exactly 0.3 s
  switch (wait.What()) {
    case Wait::For::Seconds:
      return wait.began != _time.frame && wait.due <= _time.time + Nearly;
    case Wait::For::RealSeconds:
      return wait.began != _time.frame && wait.due <= Clock::Real() + Nearly;
    case Wait::For::Frame:
    case Wait::For::FrameEnd:
      return wait.began != _time.frame;
    case Wait::For::FixedStep:
      return wait.began != _time.fixedSteps;
    default:
      return wait.Ready();
  }
}

bool FrameClock::IsOver(Wait& wait) {
  // Check an AllWait in every phase of the frame, because its routines can wait for different phases.
  if (wait.What() == Wait::For::Together) return wait.Ready();
  if (wait.What() == Wait::For::FrameEnd) return moment == Wait::For::FrameEnd;
  bool fixed = wait.What() == Wait::For::FixedStep;
  return moment == (fixed ? Wait::For::FixedStep : Wait::For::Frame) && GameClock::IsOver(wait);
}

}  // namespace engine
