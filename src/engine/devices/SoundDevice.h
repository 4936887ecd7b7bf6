#pragma once
#include <cstdint>
#include <memory>

namespace engine {

class SoundMixer;

/// Lets the device's own thread render a mixer.
class SoundDevice {
 public:
  /// None when there is no device.
  static std::unique_ptr<SoundDevice> Open(SoundMixer& mixer);
  ~SoundDevice();
  SoundDevice(const SoundDevice&) = delete;
  SoundDevice& operator=(const SoundDevice&) = delete;

  /// When this returns, a paused one no longer renders.
  void SetPaused(bool paused);

 private:
  explicit SoundDevice(uint32_t number) : _number(number) {}
  uint32_t _number;
};

}  // namespace engine
