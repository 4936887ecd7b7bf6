#pragma once
#include <memory>
#include <span>

#include "engine/core/Values.h"

namespace engine {

/// Decodes a sound file in memory. Supports the common formats, with one or two channels.
class SoundFile {
 public:
  /// `bytes` must outlive this object. Throws std::runtime_error if the file can't be decoded.
  explicit SoundFile(std::span<const uint8_t> bytes);
  ~SoundFile();

  int Channels() const { return _channels; }
  int Rate() const { return _rate; }
  /// Reads the next audio frames, and returns how many there were. Throws std::runtime_error if the file is broken.
  int ReadFrames(std::span<int16_t> samples);
  /// ReadFrames() continues from this audio frame. LengthInFrames() is only the length in the file's header, which may
  /// be wrong.
  void SeekToFrame(int64_t frame);
  int64_t LengthInFrames() const { return _length; }

 private:
  struct Library;
  std::unique_ptr<Library> _library;
  int _channels = 1, _rate = 1;
  int64_t _length = 0;
};

}  // namespace engine
