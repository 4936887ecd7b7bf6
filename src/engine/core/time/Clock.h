#pragma once
#include <atomic>
#include <cstdint>

namespace engine {

/// All times in the program come from here. Can be used on any thread.
class TimeSource {
 public:
  virtual ~TimeSource() = default;
  virtual double Real() const = 0;          // seconds since an arbitrary time before the program's start
  virtual int64_t UtcTicks() const = 0;     // in units of 100 ns since 0001-01-01
  virtual int64_t BootSeconds() const = 0;  // seconds since the device was started, including sleep; at least 1
  virtual int ZoneSeconds(int64_t utcTicks) const = 0;  // local time minus UTC at that time
  /// Called once per frame with its length in seconds. Real time passes by itself, so only simulated time needs this.
  virtual void Advance(double) {}
};

/// The clocks of the device.
class DeviceTime : public TimeSource {
 public:
  double Real() const override;
  int64_t UtcTicks() const override;
  int64_t BootSeconds() const override;
  int ZoneSeconds(int64_t utcTicks) const override;
};

/// Simulated time for tests. It only changes between frames, so a test can let hours pass without waiting.
class SteppedTime : public TimeSource {
 public:
  double Real() const override { return _real; }
  int64_t UtcTicks() const override;
  int64_t BootSeconds() const override;
  int ZoneSeconds(int64_t) const override { return zoneSeconds; }
  void Advance(double seconds) override { _real = _real + seconds; }

  int64_t startTicks = 638'396'640'000'000'000;  // 2024-01-01
  int64_t startBoot = 1000;
  int zoneSeconds = 0;

 private:
  std::atomic<double> _real = 0;
};

/// The current time. SetTimeScale() changes the speed of game time, but not of real time. Real(), UtcTicks() and all
/// functions below UtcTicks() can be called on any thread.
class Clock {
 public:
  static constexpr int64_t TicksPerSecond = 10'000'000;

  static float Time();
  /// Returns the game time with full precision. Use this to calculate when something is due, because the float of
  /// Time() gets less precise the longer the program runs.
  static double ExactTime();
  static float Delta();
  static float FixedDelta();
  static float TimeScale();
  /// A scale of 0 stops game time. Frames, drawing and network transfers continue.
  static void SetTimeScale(float scale);
  /// Returns the real time in seconds since the program's start. Unlike Time(), this value also changes during a frame.
  static double Real();
  static float RealDelta();
  /// Returns a number that changes with every frame, and when the app is paused or resumed.
  static int Frame();
  static int64_t UtcTicks();
  static int64_t BootSeconds();
  /// MillisecondOfSecond() returns the milliseconds of the clock's current second, 0 to 999. MonotonicMilliseconds()
  /// returns milliseconds since an arbitrary time, to measure how long something takes.
  static int MillisecondOfSecond();
  static int MonotonicMilliseconds();
  /// Returns local time minus UTC at that time, in seconds. ZoneHours() returns it in full hours.
  static int ZoneSeconds(int64_t utcTicks);
  static int ZoneHours(int64_t utcTicks);
};

}  // namespace engine
