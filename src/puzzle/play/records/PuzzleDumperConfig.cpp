#include "puzzle/play/records/PuzzleDumperConfig.h"

#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/text/Csv.h"

void PuzzleDumperConfig::Load() {
  if (std::exchange(_loaded, true)) return;
  RandomSeed = Clock::MillisecondOfSecond();
  if (auto text = Files::ReadText(Paths::PackageFolder() + "/../" + CONFIG_FILE_NAME)) Read(*text);
}

void PuzzleDumperConfig::Read(const std::string& text) {
  try {
    Csv csv(text);
    csv.NextUnchecked();  // skip the row that explains the columns
    while (csv.Next()) {
      if (csv.Cells()[0].empty())
        Log::Error("{}: row {} has no name", CONFIG_FILE_NAME, csv.Index());
      else
        SetFieldFromRow(TypeOf<PuzzleDumperConfig>(), csv.Header(), csv.Cells());
    }
  } catch (const CsvError& error) {
    Log::Error("{}: {}", CONFIG_FILE_NAME, error.what());
  }
}
