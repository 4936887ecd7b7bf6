#include "content/updates/BasicAssetHotUpdate.h"

#include "content/GameAssetManager.h"
#include "content/GameVersion.h"
#include "content/HotUpdateTool.h"
#include "content/updates/ABTestManager.h"
#include "content/updates/InstalledPatches.h"

void BasicAssetHotUpdate::StartBasicAssetHotUpdate() {
  const GameVersion app = GameVersion::AppVersionWithoutPatches(), current = GameVersion::InitFromUserData();
  if (!current.IsSameRelease(app)) return;
  SetPatchData(HotUpdateTool::BuildPatchList(app.GetPatchFolder()));
  for (const GameVersion& version : InstalledPatches::PatchesOf(current))
    SetPatchData(HotUpdateTool::BuildPatchList(version.GetPatchFolder()));
}

void BasicAssetHotUpdate::SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  GameAssetManager::Instance()->SetHotUpdateInfo(patchData);
  MarlowFramework::ABTestManager::Instance()->SetABTestInfo(patchData);
}
