#include "content/updates/ABTestConfigData.h"

#include "engine/files/text/Text.h"

namespace MarlowFramework {

void ABTestConfigData::ParseData(int64_t, int, const std::vector<std::string>& headers,
                                 const std::vector<std::string>& values) {
  OriginPath = ReadString("Origin", headers, values);
  ABTestId = ReadInt("ABTestId", headers, values);
  UserPath = ReadString("UserPath", headers, values);
  for (const std::string& variant : Split(UserPath, ';')) {
    if (variant.empty()) continue;
    const std::vector<std::string> parts = Split(variant, '-');
    std::optional<int> group = parts.size() < 2 ? std::nullopt : TryParse<int>(parts[0]);
    if (!group || !UserABPathDict.Add(*group, parts[1]))
      Log::Warning("The variant \"{0}\" of {1} is left out", variant, OriginPath);
  }
}

std::optional<std::string> ABTestConfigData::GetPrimaryKeyValue() const { return OriginPath; }

std::string ABTestConfigData::ToString() const {
  return Format("[ABTestConfigData] OriginPath:{0}, ABTestId:{1}, UserPath:{2}", OriginPath, ABTestId, UserPath);
}

}  // namespace MarlowFramework
