#include "content/SplitPackManager.h"
#include "content/packs/SilentDownloader.h"
#include "fuzz/Running.h"
#include "player/UserInfoManager.h"

namespace {

void CheckNeeds(SplitPackManager& manager) {
  std::vector<PackInfo> packs = manager.FindConflictPacks();
  std::ranges::move(manager.FindNewPacks(), std::back_inserter(packs));
  std::vector<std::string> names;
  for (const PackInfo& pack : packs) {
    Require(!manager.CheckPackIntegrity(pack.Name) || !SplitPackManager::IsEnable ||
            pack.Name == manager.InstalledPack);
    for (const auto& bundle : pack.BundleInfoList) {
      Require(!bundle->Md5.empty() && StaysInside(bundle->Name));
      names.push_back(bundle->Name);
      SilentDownloader::Instance()->IsPackExist(SilentDownloader::Constant::KeyPrefix + bundle->Name, bundle->Md5);
      manager.AddSilentDownload(*bundle);
    }
  }
  int64_t finished = 0, total = 0;
  const float share = manager.calcProgress(names, std::ssize(names) / 2, 1, finished, total);
  Require(share >= 0 && share <= 1);
}

}  // namespace

/// The input has three texts, separated by '~': the list of packs, the device's record of them, and the record of the
/// background downloads.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const auto [list, record, background] = SplitParts<3>(TextOf(data, size));
  RunningGame game("pack-lists");
  Files::WriteText(SplitPackManager::Constant::LOCAL_CONF_PATH(), record);
  Files::WriteText(SilentDownloader::Constant::PersistentFilePath(), background);
  Tessel::Construct::UserInfoManager::Instance()->Info.Chapter = "CH_Livingroom";
  SplitPackManager& manager = *SplitPackManager::Instance();
  manager.ApplyRemoteList(list);
  CheckNeeds(manager);
  manager.GetHotUpdatePatchData();

  const bool wasWhole = manager.CheckPackIntegrity("CH_Livingroom");
  manager.SaveInfo();
  manager.LoadInfo();
  Require(manager.CheckPackIntegrity("CH_Livingroom") == wasWhole);
  return 0;
}
