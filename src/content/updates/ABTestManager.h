#pragma once
#include "content/HotUpdatePatchData.h"
#include "content/IAssetReplaceHandler.h"
#include "content/updates/ABTestConfigData.h"
#include "framework/SimpleSingleton.h"

namespace Protocol {
class ABTestInfo;
}

namespace MarlowFramework {

/// Carries out A/B tests by resources alone: the asset manager loads the variant of the player's group, and whoever
/// asks for the resource knows nothing of it.
class ABTestManager : public SimpleSingleton<ABTestManager>, public IAssetReplaceHandler {
 public:
  void Init() override;
  /// The first assignment of a test counts; group 0 is none.
  void SetABTestGroup(const std::vector<Protocol::ABTestInfo>& infos);
  /// Reads the sheet of each update that these come from.
  void SetABTestInfo(const std::vector<HotUpdateVersionPatchData>& patches);
  void SetABTestInfoData(const std::string& patchFolder);
  /// The update's own sheet, or the built-in one for an empty folder.
  std::vector<Shared<const ABTestConfigData>> BuildABTestList(const std::string& patchFolder) const;
  /// A group that names no path has the origin.
  static void ReSetABConfigDataList(std::vector<Shared<const ABTestConfigData>>& rows);
  /// The next load of every tested resource follows the groups.
  void ReClearABTestCache();

  std::string GetAssetPath(const std::string& path) override;
  std::string GetOriginPath(const std::string& path) override;

  static constexpr const char* PATH = "Config/ABTest";

 private:
  bool TakesPart() const;

  Table<std::string, Shared<const ABTestConfigData>> _datas;  // by origin
  Table<int, int> _dictABTestGroup;                           // by test
};

}  // namespace MarlowFramework
