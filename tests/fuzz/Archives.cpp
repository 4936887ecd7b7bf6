#include "engine/files/Zip.h"
#include "fuzz/Fuzz.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    ZipReader archive(Bytes(data, data + size));
    for (int entry = 0; entry < static_cast<int>(archive.Entries().size()); ++entry) {
      if (archive.Entries()[entry].Folder) continue;
      archive.Open(entry);
      uint8_t room[2048];
      for (int chunk = 0; chunk < 100 && archive.ReadChunk(room) > 0; ++chunk) {
      }
    }
  } catch (const ZipError&) {
  }
  return 0;
}
