#include "content/GameAssetManager.h"
#include "content/HotUpdateConstant.h"
#include "content/HotUpdateTool.h"
#include "content/Updates.h"
#include "content/updates/ABTestManager.h"
#include "content/updates/HotUpdateController.h"
#include "content/updates/HotUpdateFSM_DownloadVersion.h"
#include "fuzz/Running.h"

using MarlowFramework::HotUpdateFSM_DownloadVersion;

/// The input has three texts, separated by '~': the server's list of updates, and the manifest and the A/B tests of the
/// first update that is installed from it. The next start loads these updates.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const auto [list, manifest, tests] = SplitParts<3>(TextOf(data, size));
  RunningGame game("patch-lists");
  HotUpdateController controller;
  GameVersion reached = GameVersion::AppVersionWithoutPatches();
  const auto chain =
      HotUpdateFSM_DownloadVersion::PatchChainFrom(reached, HotUpdateFSM_DownloadVersion::Parse(list), controller);
  for (const HotUpdateVersionFileData& patch : chain)
    Require(patch.baseVersion == std::exchange(reached, patch.newVersion) && patch.baseVersion < reached);
  if (chain.empty()) return 0;

  const GameVersion first = chain.front().newVersion;
  Files::WriteText(InstalledPatches::UnpackedPatchFolder(first) + "/" + HotUpdateConstant::MANIFEST_FILE_NAME,
                   manifest);
  Files::WriteText(InstalledPatches::UnpackedPatchFolder(first) + "/" + HotUpdateConstant::ABTEST_FILE_NAME, tests);
  for (const HotUpdateVersionFileData& patch : chain) InstallUpdate(patch.newVersion, patch.baseVersion);
  reached.Save();
  Require(GameVersion::InitFromUserData() == reached);
  HotUpdateController();
  for (const HotUpdateVersionPatchData& entry : HotUpdateTool::BuildPatchList(first.GetPatchFolder())) {
    Require(StaysInside(entry.HotUpdatePatchData.AssetBundleName));
    GameAssetManager::LoadTextAsset(entry.HotUpdatePatchData.ResourcePath);
  }
  return 0;
}
