#pragma once
#include <string>

#include "engine/core/time/Clock.h"
#include "engine/files/Files.h"

/// The clock for a game that runs as fast as possible: each frame advances it by the frame's length. It also advances
/// inside a frame, unless SetDeterministic() is on. The time is stored in a file with the player's data. The next start
/// continues from the stored time, so the clock never goes back, even after a crash. BootSeconds() also continues, as
/// if the device had stayed on.
class OffscreenTime : public SteppedTime {
 public:
  /// Starts at the Unix time `clock`, or now if that is 0. If the stored time is later, starts there instead.
  OffscreenTime(const std::string& dataFolder, int clock);
  double Real() const override { return SteppedTime::Real() + SecondsInFrame(); }
  void Advance(double seconds) override;

 private:
  double SecondsInFrame() const;
  void SaveTimeOneMinuteAhead();

  std::unique_ptr<FileStream> _file;
  int64_t _storedTime = 0;  // the time in the file, in ticks; up to a minute ahead of the clock
  int64_t _bootTime = 0;
  DeviceTime _device;
  std::atomic<double> _frameBegan = _device.Real();
};
