#include "content/HotUpdateTool.h"

#include "config/CSVReader.h"
#include "content/SafeName.h"
#include "engine/files/Files.h"

namespace {

/// An update may replace only what lies in its folder.
bool IsSafe(const HotUpdatePatchData& row, const std::string& manifest) {
  auto safe = [&manifest](const std::string& name) { return SafeName::Check(name, manifest); };
  return safe(row.AssetBundleName) && std::all_of(row.DependendABName.begin(), row.DependendABName.end(), safe);
}

}  // namespace

std::vector<HotUpdateVersionPatchData> HotUpdateTool::BuildPatchList(const std::string& patchFolder) {
  std::vector<HotUpdateVersionPatchData> patches;
  const std::string manifest = patchFolder + "/manifest";
  std::string text = Files::ReadText(manifest).value_or("");
  if (text.empty()) return patches;
  for (const auto& row : TamberUtils::CSVReader::ParseCSVFileWithContent<HotUpdatePatchData>(text, 0, manifest))
    if (IsSafe(*row, manifest)) patches.push_back({patchFolder, *row});
  return patches;
}
