#pragma once
#include <atomic>
#include <cstdint>

namespace engine {

/// Where time enters the program. Free on every thread.
class TimeSource {
 public:
  virtual ~TimeSource() = default;
  virtual double Real() const = 0;                      // seconds since some moment before the start
  virtual int64_t UtcTicks() const = 0;                 // 100 ns each, since 0001-01-01
  virtual int64_t BootSeconds() const = 0;              // sleep included, never 0
  virtual int ZoneSeconds(int64_t utcTicks) const = 0;  // what local time is ahead of UTC at that date
  /// Each frame moves a test's time on; the device's moves by itself.
  virtual void Advance(double) {}
};

/// The device's own time.
class DeviceTime : public TimeSource {
 public:
  double Real() const override;
  int64_t UtcTicks() const override;
  int64_t BootSeconds() const override;
  int ZoneSeconds(int64_t utcTicks) const override;
};

/// Stands still between frames, so that a test passes what time it likes and never sleeps.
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

/// Game time follows the time scale, real time does not.
class Clock {
 public:
  static constexpr int64_t TicksPerSecond = 10'000'000;

  static float Time();
  /// The same for reckoning when something is due: a float grows coarser as the program runs.
  static double ExactTime();
  static float Delta();
  static float FixedDelta();
  static float TimeScale();
  /// 0 stops game time; frames, drawing, transfers and answers go on.
  static void SetTimeScale(float scale);
  /// Seconds since the start; moves inside a frame too. Free on every thread, like all below but the frame's number.
  static double Real();
  static float RealDelta();
  /// Changes with every frame, every pause and every return.
  static int Frame();
  static int64_t UtcTicks();
  static int64_t BootSeconds();
  /// 0 to 999 of the wall clock, and a running count.
  static int Millisecond();
  static int MillisecondCount();
  /// What local time is ahead of UTC at that date, in seconds; ZoneHours in whole hours.
  static int Zone(int64_t utcTicks);
  static int ZoneHours(int64_t utcTicks);
};

}  // namespace engine
