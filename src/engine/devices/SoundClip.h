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
  ~SoundClip();

  /// The file is fetched by the worker too. One that cannot be read leaves a log line and an empty sound.
  static std::shared_ptr<SoundClip> Load(std::string name, std::function<Bytes()> fetch);
  /// Any common form with one or two channels. Throws std::runtime_error.
  void Read(std::span<const uint8_t> file);

  // Free on every thread; the others only once it is ready.
  bool Ready() const { return _ready.load(std::memory_order_acquire); }
  int Rate() const { return _rate; }
  int Length() const { return static_cast<int>(_samples.size()) / _channels; }
  int16_t Left(int frame) const { return _samples[frame * _channels]; }
  int16_t Right(int frame) const { return _samples[frame * _channels + _channels - 1]; }

 private:
  std::vector<int16_t> _samples;
  int _channels = 1, _rate = 1;
  std::atomic<bool> _ready = false;
};

}  // namespace engine
