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

/// The samples of a sound. A worker decodes them, and a voice that plays the sound waits until they are ready.
class SoundClip {
 public:
  SoundClip() = default;
  SoundClip(std::vector<int16_t> samples, int channels, int rate);
  virtual ~SoundClip() = default;

  /// Loads a clip. A worker calls `fetch` to read the file, and decodes it. If the file can't be read, an error is
  /// logged, and the clip is empty.
  static std::shared_ptr<SoundClip> StartLoading(std::string name, std::function<Bytes()> fetch);
  /// Decodes the file. Throws std::runtime_error if it's broken.
  void Decode(std::span<const uint8_t> file);

  // Ready() is thread-safe. Call the other functions only after it has returned true.
  bool Ready() const { return _ready.load(std::memory_order_acquire); }
  /// Returns the position in the clip, in seconds, at which it begins to play.
  double StartSeconds() const { return _begin; }
  int Rate() const { return _rate; }
  int64_t LengthInFrames() const { return _length; }
  /// Returns how many audio frames can be played so far.
  int64_t DecodedFrames() const { return _end.load(std::memory_order_acquire); }
  int16_t LeftSample(int64_t frame) const { return _samples[(frame & _mask) * _channels]; }
  int16_t RightSample(int64_t frame) const { return _samples[(frame & _mask) * _channels + _channels - 1]; }

 protected:
  std::vector<int16_t> _samples;
  int64_t _mask = -1, _length = 0;
  int _channels = 1, _rate = 1;
  double _begin = 0;
  std::atomic<int64_t> _end = 0;
  std::atomic<bool> _ready = false;
};

}  // namespace engine
