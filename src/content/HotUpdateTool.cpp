#include "content/HotUpdateTool.h"

#include "config/CSVReader.h"
#include "content/HotUpdateConstant.h"
#include "content/SafeName.h"
#include "engine/files/Files.h"
#include "engine/files/text/Csv.h"

namespace {

/// Returns true if all file names in this row of the manifest are inside the patch's folder.
bool IsSafe(const HotUpdatePatchData& row, const std::string& manifest) {
  auto safe = [&manifest](const std::string& name) { return SafeName::StaysInFolder(name, manifest); };
  return safe(row.AssetBundleName) && std::all_of(row.DependendABName.begin(), row.DependendABName.end(), safe);
}

/// Returns no rows if the manifest is missing or damaged, because the game must start anyway.
TamberUtils::Rows<HotUpdatePatchData> ReadManifest(const std::string& manifest) {
  std::string text = Files::ReadText(manifest).value_or("");
  if (text.empty()) return {};
  try {
    return TamberUtils::CSVReader::ParseCSVFileWithContent<HotUpdatePatchData>(text, 0, manifest);
  } catch (const CsvError& error) {
    Log::Error("{} cannot be read: {}", manifest, error.what());
    return {};
  }
}

}  // namespace

std::vector<HotUpdateVersionPatchData> HotUpdateTool::BuildPatchList(const std::string& patchFolder) {
  std::vector<HotUpdateVersionPatchData> patches;
  const std::string manifest = patchFolder + "/" + HotUpdateConstant::MANIFEST_FILE_NAME;
  for (const auto& row : ReadManifest(manifest))
    if (IsSafe(*row, manifest)) patches.push_back({patchFolder, *row});
  return patches;
}
