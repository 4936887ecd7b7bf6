#pragma once
#include "engine/devices/SoundClip.h"

namespace engine {

class SoundFile;

/// A loop that is too long to be kept. Only its next seconds are in memory, and workers stay ahead of whoever hears it.
/// It serves one play, and counts its frames on over all passes.
class SoundStream : public SoundClip {
 public:
  static std::shared_ptr<SoundStream> Open(std::string name, std::function<Bytes()> fetch, double begin);
  SoundStream();
  ~SoundStream() override;

  /// Tells how far it has been heard, in seconds. What comes too late is silence; the time goes on.
  static void Follow(const std::shared_ptr<SoundStream>& stream, double heard);
  /// Of one pass, once it is ready.
  double Seconds() const { return static_cast<double>(_pass) / _rate; }

 private:
  void Start(Bytes file);
  void Fill(int64_t heard);
  void Try(const std::function<void()>& work);

  std::string _name;
  Bytes _bytes;
  std::unique_ptr<SoundFile> _file;  // none once it has turned out to be broken
  int64_t _pass = 0;
  std::atomic<bool> _filling = true;
};

}  // namespace engine
