#pragma once
#include <string>

#include "engine/core/time/Clock.h"
#include "engine/files/Files.h"

/// The clock for a game that runs as fast as possible: each frame advances it by the frame's length. It also advances
/// inside a frame, unless SetDeterministic() is on. The clock is stored with the player's data, so that it never goes
/// back: the next start continues after the last one, even after a crash. BootSeconds() continues, too, as if the
/// device had stayed on, unless the file is missing.
class OffscreenTime : public SteppedTime {
 public:
  /// Starts at the Unix time `clock`, or now if that is 0. If the stored clock is later, continues from there.
  OffscreenTime(const std::string& dataFolder, int clock);
  double Real() const override { return SteppedTime::Real() + SecondsInFrame(); }
  void Advance(double seconds) override;

 private:
  double SecondsInFrame() const;
  void SaveTimeAhead();

  std::unique_ptr<FileStream> _file;
  int64_t _storedTime = 0;  // the stored time, in ticks; always later than the clock
  int64_t _bootTime = 0;
  DeviceTime _device;
  std::atomic<double> _frameBegan = _device.Real();
};
