#pragma once
#include "engine/devices/SoundClip.h"

namespace engine {

class SoundFile;

/// A loop that is too long to be decoded as a whole. Only its next seconds are in memory. A worker decodes the first
/// part. After that, each frame of the game decodes a little more, because this is faster than using a worker. Each
/// voice needs its own stream. When the loop repeats, the position in the stream continues to increase and doesn't go
/// back to 0.
class SoundStream : public SoundClip {
 public:
  static std::shared_ptr<SoundStream> Open(std::string name, std::function<Bytes()> fetch, double begin);
  SoundStream();
  ~SoundStream() override;

  /// Decodes the next part. `playPosition` is the current position in seconds. If this is called too late, the missing
  /// part is silent, but the position continues.
  void DecodeAhead(double playPosition);
  /// Returns the length of the loop in seconds, before it repeats. Only valid if Ready() is true. Returns 0 if the file
  /// is broken.
  double LoopSeconds() const { return static_cast<double>(_fileLength) / _rate; }

 private:
  void DecodeBeginning(Bytes file);
  bool DecodePartIfSpace(int64_t playPosition);
  void Try(const std::function<void()>& work);

  std::string _name;
  Bytes _bytes;
  std::unique_ptr<SoundFile> _file;  // null if the file is broken
  int64_t _fileLength = 0;
};

}  // namespace engine
