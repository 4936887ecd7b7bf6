#pragma once
#include <string>

#include "engine/core/time/Clock.h"
#include "engine/files/Files.h"

/// The clock of a game that runs as fast as it can: the frames move it. Unless the game is in step, it goes on inside a
/// frame, too, as a player's does. A player's clock never goes back, so it is kept with his data, and the next start
/// goes on behind the last one, however that has ended. The phone stays on in between, unless that file is gone.
class PlayedTime : public SteppedTime {
 public:
  /// From that Unix time, 0 for now, or from where the player's clock stands, if that is later.
  PlayedTime(const std::string& dataFolder, int clock);
  double Real() const override { return SteppedTime::Real() + InFrame(); }
  void Advance(double seconds) override;

 private:
  double InFrame() const;
  void KeepAhead();

  std::unique_ptr<FileStream> _file;
  int64_t _kept = 0;  // ticks; the clock has not yet come so far
  int64_t _switchedOn = 0;
  DeviceTime _device;
  std::atomic<double> _frameBegan = _device.Real();
};
