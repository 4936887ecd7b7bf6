#include "content/updates/HotUpdateController.h"

#include "content/scripts/LuaManager.h"
#include "content/updates/HotUpdateManager.h"
#include "content/updates/HotUpdateVersionFileData.h"
#include "player/TamberPlayerPref.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "ui/TranslateManager.h"

using MarlowFramework::HotUpdateManager;
using Tessel::Lua::LuaManager;

HotUpdateController::HotUpdateController() { _basicAssetHotUpdate.StartBasicAssetHotUpdate(); }

void HotUpdateController::Start() {
  IsPatching = true;
  Ref<HotUpdateManager> manager = HotUpdateManager::Instance();
  manager->RegisterController(this);
  manager->RegisterObserver(this);
  manager->StartFSM();
}

/// Asks the store, for the player's data is loaded after the update.
bool HotUpdateController::NeedPatch(const HotUpdateVersionFileData& patch) {
  return TamberUtils::TamberPlayerPref::GetInt("", "UserInfo__Level", 1) >= patch.requirement;
}

void HotUpdateController::OnGetVersionInfoDone() { GameLevelManager::HasUpdated = true; }

void HotUpdateController::AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  for (const HotUpdateVersionPatchData& patch : patchData) _patchData.Set(patch.HotUpdatePatchData.ResourcePath, patch);
}

void HotUpdateController::OnPatchDone() {
  std::vector<HotUpdateVersionPatchData> patches;
  for (const auto& [resource, patch] : _patchData) patches.push_back(patch);
  _basicAssetHotUpdate.SetPatchData(patches);
  IsPatching = false;
  HotUpdateManager::Instance()->Object()->Destroy();
  LuaManager::Instance()->DoPatchDone();
}

void HotUpdateController::OnDownLoadPatchProgress(int progress) { BroadCastLoadingProgress(progress); }

void HotUpdateController::BroadCastLoadingProgress(int progress) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("NewProgress", progress);
  data.Set("SpecialLoadingTask", TranslateManager::Instance()->Translate("UI_Load_HotUpdating"));
  LuaManager::FireLuaEvent("OnLoadingChanged", data);
}
