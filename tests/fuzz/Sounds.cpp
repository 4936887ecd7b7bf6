#include "engine/devices/SoundClip.h"
#include "fuzz/Fuzz.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    SoundClip clip;
    clip.Decode({data, size});
    Require(clip.LengthInFrames() == 0 || clip.Rate() > 0);
  } catch (const std::runtime_error&) {
  }
  return 0;
}
