#include "content/packs/SplitPackController.h"

#include "app/KeypadManager.h"
#include "content/GameAssetManager.h"
#include "content/SplitPackManager.h"
#include "content/scripts/LuaManager.h"
#include "events/scenes/PlotHandler.h"
#include "framework/UpdateManager.h"
#include "framework/timers/TimerUtility.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/paths/PathManager.h"
#include "net/NetworkUtility.h"
#include "ui/TranslateManager.h"
#include "ui/panels/PanelTips.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr const char* ProgressEvent = "OnSplitPackProgressChanged";
constexpr int PercentOfDownloads = 95;  // the rest comes with the finish

}  // namespace

void SplitPackController::StartDownloadInLoading(Callback<void(bool)> onFinish) {
  if (SplitPackManager::IsEnable) SplitPackManager::DownloadScene = "gameloading";
  _isGameLoading = true;
  _isForceDownload = false;
  Start(State::DownloadPackConf, onFinish);
}

void SplitPackController::StartDownloadInGame(bool isForce, Callback<void(bool)> onFinish) {
  _isGameLoading = false;
  _isForceDownload = isForce;
  Start(State::DownloadAsk, onFinish);
}

void SplitPackController::Start(State first, Callback<void(bool)> onFinish) {
  ++_run;
  _hasFailed = false;
  _onDownloadFinished = onFinish;
  if (SplitPackManager::IsEnable) return SetState(first);
  onFinish(true);
  SetState(State::Finish);
}

void SplitPackController::SetState(State state) {
  if (std::exchange(_state, state) == state) return;
  switch (state) {
    case State::DownloadAsk:
      return Ask();
    case State::DownloadPackConf:
      return SplitPackManager::Instance()->DownloadRemoteConf({this, &SplitPackController::OnDownloadConfFinish});
    case State::DownloadPacks:
      return DownloadPacks();
    case State::Finish:
      return Finish();
    case State::Failed:
      return TellOfFailure();
    case State::None:
      return;
  }
}

// ---- The question.

void SplitPackController::Ask() {
  Ref<SplitPackManager> manager = SplitPackManager::Instance();
  if (!manager->CheckNewPacks() && manager->FindConflictPacks().empty()) {
    SetState(State::None);
    return _onDownloadFinished(true);
  }
  KeypadManager::SetIsLock(true);
  ScriptTable data = LuaManager::NewTable();
  if (_onDownloadFinished) data.Set("onDownloadFinished", _onDownloadFinished);
  data.Set("onBeginDownload", Callback<void()>(this, &SplitPackController::OnPanelBeginDownloadClicked));
  data.Set("onCancelDownload", Callback<void()>(this, &SplitPackController::OnPanelCancelDownloadClicked));
  data.Set("isForceDownload", _isForceDownload);
  data.Set("OnExitHandler", Callback<void()>([] { KeypadManager::SetIsLock(false); }));
  LuaManager::OpenLuaPanel("PanelSplitPack", data);
}

void SplitPackController::OnPanelBeginDownloadClicked() { SetState(State::DownloadPackConf); }

void SplitPackController::OnPanelCancelDownloadClicked() { SetState(State::None); }

// ---- The download.

void SplitPackController::OnDownloadConfFinish(bool success) {
  SetState(success && SplitPackManager::IsEnable ? State::DownloadPacks : State::Finish);
}

/// Another run may take this one's place before its download has ended.
template <class... A>
Callback<void(A...)> SplitPackController::OfThisRun(void (SplitPackController::*operation)(A...)) {
  return [self = Ref(this), run = _run, operation](A... arguments) {
    if (self && run == self->_run) (self.Get()->*operation)(arguments...);
  };
}

void SplitPackController::DownloadPacks() {
  ListDownloads();
  if (_downloadList.empty()) return SetState(State::Finish);
  SplitPackManager::Instance()->DownloadBundles(_downloadList, OfThisRun(&SplitPackController::OnDownloadPacksFinish),
                                                OfThisRun(&SplitPackController::OnDownloadProgress), _isGameLoading);
}

/// A loading that gets nothing leaves to the background what the player does not need yet. When he does, the game asks.
void SplitPackController::ListDownloads() {
  Ref<SplitPackManager> manager = SplitPackManager::Instance();
  const bool mayWait = _isGameLoading && (_hasFailed || !NetworkUtility::IsConnectInternet());
  std::vector<PackInfo> packs = manager->FindConflictPacks();
  std::ranges::move(manager->FindNewPacks(), std::back_inserter(packs));
  _downloadList.clear();
  for (const PackInfo& pack : packs) {
    for (const Shared<AssetBundleInfo>& bundle : pack.BundleInfoList) {
      if (std::ranges::count(_downloadList, bundle->Name) > 0) continue;
      if (mayWait && !manager->IsNeededNow(pack.Name))
        manager->AddSilentDownload(*bundle);
      else
        _downloadList.push_back(bundle->Name);
    }
  }
}

void SplitPackController::OnDownloadProgress(float progress, int64_t finishedNum, int64_t totalNum) {
  BroadCastLoadingProgress(static_cast<int>(std::clamp(progress, 0.f, 1.f) * PercentOfDownloads), finishedNum,
                           totalNum);
}

void SplitPackController::BroadCastLoadingProgress(int progress, int64_t finishedNum, int64_t totalNum) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("NewProgress", progress);
  data.Set("SpecialLoadingTask", TranslateManager::Instance()->Translate("UI_Load_PackUpdating"));
  data.Set("FinishedNum", finishedNum);
  data.Set("TotalNum", totalNum);
  LuaManager::FireLuaEvent(ProgressEvent, data);
}

void SplitPackController::OnDownloadPacksFinish(bool success) {
  if (!success && _isGameLoading && !std::exchange(_hasFailed, true)) return DownloadPacks();
  SetState(success ? State::Finish : State::Failed);
}

// ---- Its end.

void SplitPackController::Finish() {
  Ref<SplitPackManager> manager = SplitPackManager::Instance();
  if (SplitPackManager::IsEnable) {
    BringPacksIntoForce();
    if (RegionManager::IsInstanceAlive()) RebuildHome();
    int64_t finished = 0, total = 0;
    manager->calcProgress(_downloadList, static_cast<int>(_downloadList.size()), 0, finished, total);
    BroadCastLoadingProgress(100, total, total);
  }
  _sounds = UpdateManager::Instance()->StartRoutine(manager->DoWwiseAfterSplitPackDone());
}

/// What was loaded before gives way, and so does an open bundle whose file is a new one now.
void SplitPackController::BringPacksIntoForce() {
  Ref<GameAssetManager> assets = GameAssetManager::Instance();
  const std::vector<HotUpdatePatchData> resources = SplitPackManager::Instance()->GetHotUpdatePatchData();
  if (!_downloadList.empty()) assets->UnloadAbManifest();
  assets->SetSplitPackInfo(resources);
  for (const HotUpdatePatchData& resource : resources) assets->RemoveCache(resource.ResourcePath);
}

/// From the quests as they stand in memory: reading their record again would drop what is not saved yet.
void SplitPackController::RebuildHome() {
  RegionManager::Instance()->Reset();
  QuestManager::Instance()->InitQuestOperations();
  RegionManager::Instance()->InitFacilities();
  RegionManager::Instance()->InitFacilityList();
  QuestManager::Instance()->CallInitQuestOperations();
  if (ConstructManager::Instance()->IsInConstruct()) PlotHandlerEx::ChangeHomeAgain();
  PathManager::Instance()->SendMessageUpdateNavMesh(true);
}

void SplitPackController::TellOfFailure() {
  if (_isGameLoading) {
    TimerUtility::Instance()->AddDelay("SplitPack_DelayShowError", 1, {this, &SplitPackController::ShowError});
    return;
  }
  ScriptTable data = LuaManager::NewTable();
  data.Set("isError", true);
  LuaManager::FireLuaEvent(ProgressEvent, data);
}

void SplitPackController::ShowError() {
  PanelTips::Open({.content = "UI_splitpack_error", .onClose = {this, &SplitPackController::OnRetry}});
}

void SplitPackController::OnRetry() { SetState(State::DownloadPacks); }
