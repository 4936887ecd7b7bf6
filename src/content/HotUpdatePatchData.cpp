#include "content/HotUpdatePatchData.h"

#include "engine/files/text/Text.h"

void HotUpdatePatchData::ParseData(int64_t, int, const std::vector<std::string>& headers,
                                   const std::vector<std::string>& values) {
  ResourcePath = ReadString("Res", headers, values);
  AssetBundleName = ReadString("AB", headers, values);
  std::string needed = ReadString("Dep", headers, values);
  DependendABName = needed.empty() ? std::vector<std::string>() : Split(needed, '|');
}

std::optional<std::string> HotUpdatePatchData::GetPrimaryKeyValue() const { return ResourcePath; }

std::string HotUpdatePatchData::ToString() const {
  return "[ResourcePath:" + ResourcePath + ", AssetBundleName:" + AssetBundleName + "]";
}

std::string HotUpdateVersionPatchData::ToString() const {
  return "[VersionPatchFolder:" + VersionPatchFolder + ", HotUpdatePatchData:" + HotUpdatePatchData.ToString() + "]";
}
