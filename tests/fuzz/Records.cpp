#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "fuzz/Fuzz.h"
#include "puzzle/play/records/DumpFileParser.h"

/// Reads the input as the record of a played level, in three forms: as the zip archive, as the file inside it, and as a
/// text with moves.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string path = "build/fuzz/record.zip";
  Log::Switch(false);
  Files::Write(path, {data, size});
  DumpFileParser::ParseTesselLog(path);

  ZipWriter writer(path, 0);
  writer.Add("record", {data, size});
  writer.Finish();
  DumpFileParser::ParseTesselLog(path);

  DumpFileParser::ParseQRVL(std::string(TextOf(data, size)));
  return 0;
}
