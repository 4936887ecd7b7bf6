#pragma once
#include <cstdint>
#include <memory>
#include <span>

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

  /// Until the mixer has come to rest.
  void Start();
  /// It was pulled out, and plays no more.
  bool IsGone() const;

 private:
  explicit SoundDevice(SoundMixer& mixer) : _mixer(mixer) {}
  void Render(std::span<float> out);

  SoundMixer& _mixer;
  uint32_t _number = 0;  // none
};

}  // namespace engine
