#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Values.h"

namespace engine {

/// The samples of one sound. A worker reads them; who plays the sound waits for it.
class SoundClip {
 public:
  SoundClip() = default;
  SoundClip(std::vector<int16_t> samples, int channels, int rate);
  virtual ~SoundClip() = default;

  /// The file is fetched by the worker too. One that cannot be read leaves a log line and an empty sound.
  static std::shared_ptr<SoundClip> Load(std::string name, std::function<Bytes()> fetch);
  /// Throws std::runtime_error.
  void Read(std::span<const uint8_t> file);

  // Free on every thread; the others only once it is ready.
  bool Ready() const { return _ready.load(std::memory_order_acquire); }
  /// Seconds into it, where it begins to play.
  double Begin() const { return _begin; }
  int Rate() const { return _rate; }
  int64_t Length() const { return _length; }
  /// As far as it can be heard by now.
  int64_t End() const { return _end.load(std::memory_order_acquire); }
  int16_t Left(int64_t frame) const { return _samples[(frame & _mask) * _channels]; }
  int16_t Right(int64_t frame) const { return _samples[(frame & _mask) * _channels + _channels - 1]; }

 protected:
  std::vector<int16_t> _samples;
  int64_t _mask = -1, _length = 0;
  int _channels = 1, _rate = 1;
  double _begin = 0;
  std::atomic<int64_t> _end = 0;
  std::atomic<bool> _ready = false;
};

}  // namespace engine
