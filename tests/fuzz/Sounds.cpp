#include "engine/devices/SoundClip.h"
#include "fuzz/Fuzz.h"

/// The library forgets some memory when a file ends too early.
extern "C" const char* __lsan_default_suppressions() { return "leak:vorbis_info_init"; }

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    SoundClip clip;
    clip.Read({data, size});
    Require(clip.Length() == 0 || clip.Rate() > 0);
  } catch (const std::runtime_error&) {
  }
  return 0;
}
