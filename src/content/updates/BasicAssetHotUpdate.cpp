#include "content/updates/BasicAssetHotUpdate.h"

#include "content/GameAssetManager.h"
#include "content/GameVersion.h"
#include "content/HotUpdateTool.h"
#include "content/updates/ABTestManager.h"

void BasicAssetHotUpdate::StartBasicAssetHotUpdate() {
  const GameVersion app = GameVersion::ProjectVersion(), current = GameVersion::InitFromUserData();
  if (app.MainVersion != current.MainVersion || app.MinorVersion != current.MinorVersion) return;
  for (GameVersion version = app; version <= current; ++version.UpdateVersion)
    SetPatchData(HotUpdateTool::BuildPatchList(version.GetPatchFolder()));
}

void BasicAssetHotUpdate::SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  GameAssetManager::Instance()->SetHotUpdateInfo(patchData);
  MarlowFramework::ABTestManager::Instance()->SetABTestInfo(patchData);
}
