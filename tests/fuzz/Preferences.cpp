#include "engine/files/Preferences.h"

#include "engine/core/Log.h"
#include "engine/files/Binary.h"
#include "engine/files/Digests.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "fuzz/Fuzz.h"

/// Writes the input to the preferences file twice: first with a valid length and checksum, so that the game reads its
/// entries, and then without them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const std::string folder = "build/fuzz/preferences";
  Log::Switch(false);
  Paths::Set(folder);
  std::span bytes(data, size);
  BinaryWriter file;
  file.Write(static_cast<uint32_t>(size));
  file.Write(Digests::Crc32(bytes));
  file.WriteBytes(bytes);
  file.WriteBytes(bytes);
  Files::Write(folder + "/Preferences", file.Data());
  Preferences::Load();
  return 0;
}
