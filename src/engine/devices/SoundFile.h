#pragma once
#include <memory>
#include <span>

#include "engine/core/Values.h"

namespace engine {

/// Reads any common form of sound with one or two channels, from memory.
class SoundFile {
 public:
  /// The bytes must outlive it. Throws std::runtime_error.
  explicit SoundFile(std::span<const uint8_t> bytes);
  ~SoundFile();

  int Channels() const { return _channels; }
  int Rate() const { return _rate; }
  /// The next frames, and how many there were. Throws std::runtime_error where it is broken.
  int Read(std::span<int16_t> samples);
  /// Reading goes on there. The length that it gives is the one in the file's head.
  void GoTo(int64_t frame);
  int64_t Length() const { return _length; }

 private:
  struct Library;
  std::unique_ptr<Library> _library;
  int _channels = 1, _rate = 1;
  int64_t _length = 0;
};

}  // namespace engine
