#include "content/updates/BasicAssetHotUpdate.h"

#include <set>

#include "content/GameAssetManager.h"
#include "content/GameVersion.h"
#include "content/HotUpdateTool.h"
#include "content/updates/ABTestManager.h"
#include "content/updates/InstalledPatches.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace {

/// By their folders, the oldest first. Counting up to the version in force could take hours: it may be a date.
std::set<GameVersion> VersionsOnTheDevice() {
  std::set<GameVersion> versions;
  for (const std::string& folder : Files::ListFolders(Paths::Persistent())) versions.insert(GameVersion::Parse(folder));
  return versions;
}

}  // namespace

void BasicAssetHotUpdate::StartBasicAssetHotUpdate() {
  const GameVersion app = GameVersion::ProjectVersion(), current = GameVersion::InitFromUserData();
  InstalledPatches::KeepWayTo(current);
  if (app.MainVersion != current.MainVersion || app.MinorVersion != current.MinorVersion) return;
  for (GameVersion version : VersionsOnTheDevice())
    if (app <= version && version <= current) SetPatchData(HotUpdateTool::BuildPatchList(version.GetPatchFolder()));
}

void BasicAssetHotUpdate::SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  GameAssetManager::Instance()->SetHotUpdateInfo(patchData);
  MarlowFramework::ABTestManager::Instance()->SetABTestInfo(patchData);
}
