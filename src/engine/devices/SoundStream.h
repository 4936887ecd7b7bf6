#pragma once
#include "engine/devices/SoundClip.h"

namespace engine {

class SoundFile;

/// A loop that is too long to be kept. Only its next seconds are in memory: a worker reads the first of them, and each
/// frame a little more, which takes less time than to ask a worker, and no memory.
/// It serves one play, and counts its frames on over all passes.
class SoundStream : public SoundClip {
 public:
  static std::shared_ptr<SoundStream> Open(std::string name, std::function<Bytes()> fetch, double begin);
  SoundStream();
  ~SoundStream() override;

  /// Tells how far it has been heard, in seconds. What comes too late is silence; the time goes on.
  void Follow(double heard);
  /// Of one pass, once it is ready; 0 when it is broken.
  double Seconds() const { return static_cast<double>(_pass) / _rate; }

 private:
  void Start(Bytes file);
  bool ReadPart(int64_t heard);
  void Try(const std::function<void()>& work);

  std::string _name;
  Bytes _bytes;
  std::unique_ptr<SoundFile> _file;  // none once it has turned out to be broken
  int64_t _pass = 0;
};

}  // namespace engine
