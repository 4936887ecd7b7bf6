#include "engine/devices/SoundDevice.h"

#include <SDL.h>

#include "engine/core/Log.h"
#include "engine/devices/SoundMixer.h"

namespace engine {

std::unique_ptr<SoundDevice> SoundDevice::Open(SoundMixer& mixer) {
  SDL_AudioSpec wish{};
  wish.freq = SoundMixer::Rate, wish.format = AUDIO_F32SYS, wish.channels = 2;
  wish.samples = 1024;  // 23 ms: what a finger does is heard at once, and a busy phone keeps up
  wish.userdata = &mixer;
  wish.callback = [](void* to, Uint8* out, int bytes) {
    static_cast<SoundMixer*>(to)->Render({reinterpret_cast<float*>(out), bytes / sizeof(float)});
  };
  const bool ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
  const SDL_AudioDeviceID number = ready ? SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0) : 0;
  if (number == 0) {
    Log::Info("The game is silent: {}", SDL_GetError());
    if (ready) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
  }
  std::unique_ptr<SoundDevice> device(new SoundDevice(number));
  device->SetPaused(false);
  return device;
}

SoundDevice::~SoundDevice() {
  SDL_CloseAudioDevice(_number);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::SetPaused(bool paused) { SDL_PauseAudioDevice(_number, paused); }

}  // namespace engine
