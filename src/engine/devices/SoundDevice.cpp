#include "engine/devices/SoundDevice.h"

#include <SDL.h>

#include "engine/core/Log.h"
#include "engine/devices/SoundMixer.h"

namespace engine {

std::unique_ptr<SoundDevice> SoundDevice::Open(SoundMixer& mixer) {
  std::unique_ptr<SoundDevice> device(new SoundDevice(mixer));
  SDL_AudioSpec wish{};
  wish.freq = SoundMixer::Rate;
  wish.format = AUDIO_F32SYS;
  wish.channels = 2;
  // The buffer lasts 23 ms. That is short enough to hear a sound right after a touch, and long enough to have no gaps
  // on a busy phone.
  wish.samples = 1024;
  wish.userdata = device.get();
  wish.callback = [](void* to, Uint8* out, int bytes) {
    static_cast<SoundDevice*>(to)->Render({reinterpret_cast<float*>(out), bytes / sizeof(float)});
  };
  const bool ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
  device->_number = ready ? SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0) : 0;
  if (device->_number == 0) {
    Log::Info("The game is silent: {}", SDL_GetError());
    if (ready) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
  }
  device->Start();
  return device;
}

SoundDevice::~SoundDevice() {
  if (_number == 0) return;
  SDL_CloseAudioDevice(_number);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::Start() { SDL_PauseAudioDevice(_number, false); }

bool SoundDevice::IsDisconnected() const { return SDL_GetAudioDeviceStatus(_number) == SDL_AUDIO_STOPPED; }

/// Renders the next samples. After SoundMixer::SetSuspended(true), the mixer fades out. Only then is the device paused,
/// because the sound would otherwise end with a click. If Start() is called during this function, it waits until the
/// function ends, and then turns the device on again.
void SoundDevice::Render(std::span<float> out) {
  _mixer.Render(out);
  if (_mixer.IsFadedOut()) SDL_PauseAudioDevice(_number, true);
}

}  // namespace engine
