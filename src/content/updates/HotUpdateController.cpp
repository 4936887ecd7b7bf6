#include "content/updates/HotUpdateController.h"

#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "content/updates/ABTestManager.h"
#include "ui/TranslateManager.h"

using Tessel::Lua::LuaManager;

HotUpdateController::HotUpdateController() { _basicAssetHotUpdate.StartBasicAssetHotUpdate(); }

void HotUpdateController::Start() {
  IsPatching = true;
  OnPatchDone();  // TODO: HotUpdateManager fetches updates first, and calls this at its end.
}

void HotUpdateController::AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) {
  for (const HotUpdateVersionPatchData& patch : patchData) _patchData.Set(patch.HotUpdatePatchData.ResourcePath, patch);
}

void HotUpdateController::OnPatchDone() {
  std::vector<HotUpdateVersionPatchData> patches;
  for (const auto& [resource, patch] : _patchData) patches.push_back(patch);
  _basicAssetHotUpdate.SetPatchData(patches);
  IsPatching = false;
  LuaManager::Instance()->DoPatchDone();
}

void HotUpdateController::OnDownLoadPatchProgress(int progress) { BroadCastLoadingProgress(progress); }

void HotUpdateController::BroadCastLoadingProgress(int progress) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("NewProgress", progress);
  data.Set("SpecialLoadingTask", TranslateManager::Instance()->Translate("UI_Load_HotUpdating"));
  LuaManager::FireLuaEvent("OnLoadingChanged", data);
}
