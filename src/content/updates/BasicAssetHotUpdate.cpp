#include "content/updates/BasicAssetHotUpdate.h"

#include "content/GameAssetManager.h"
#include "content/GameVersion.h"
#include "content/HotUpdateTool.h"
#include "content/updates/ABTestManager.h"
#include "content/updates/InstalledPatches.h"

void BasicAssetHotUpdate::StartBasicAssetHotUpdate() {
  const GameVersion app = GameVersion::AppVersionWithoutPatches(), current = GameVersion::InitFromUserData();
  if (!current.IsSameRelease(app)) return;
  std::vector<HotUpdateVersionPatchData> resources = HotUpdateTool::BuildPatchList(app.GetPatchFolder());
  for (const GameVersion& version : InstalledPatches::PatchesOf(current))
    std::ranges::move(HotUpdateTool::BuildPatchList(version.GetPatchFolder()), std::back_inserter(resources));
  SetPatchData(resources);
}

void BasicAssetHotUpdate::SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  GameAssetManager::Instance()->SetHotUpdateInfo(patchData);
  MarlowFramework::ABTestManager::Instance()->SetABTestInfo(patchData);
}
