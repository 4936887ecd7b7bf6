#include "home/scene/ConstructManager.h"

#include "config/ConfManager.h"
#include "content/GameAssetManager.h"
#include "content/SplitPackManager.h"
#include "content/scripts/LuaManager.h"
#include "content/start/LoginManager.h"
#include "content/updates/ABTestManager.h"
#include "content/updates/FetchVersionHelper.h"
#include "content/updates/HotUpdateController.h"
#include "framework/clock/UnbiasedTime.h"
#include "framework/platform/ZELQualityGetting.h"
#include "framework/screen/RestarterManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"

using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;

// TODO: the whole loading and the entry take this file's place, once there are regions.
void ConstructManager::OnSceneEnter(const std::string&, const std::string&) {}
void ConstructManager::OnSceneExit(const std::string&, const std::string&) {}
void ConstructManager::CheckCameraRegion() {}
void ConstructManager::ForceReload() {}
void ConstructManager::SetStartScreenplay(const std::string& name) { _startScreenplayName = name; }
void ConstructManager::AddStartScreenplay(const std::string&) {}
void ConstructManager::RemoveStartScreenplay(const std::string&) {}
Ref<Region> ConstructManager::GetCameraRegion() { return nullptr; }
void ConstructManager::DispatchEvent(const std::string& eventName, const ScriptTable& tabMsg) {
  LuaManager::FireLuaEvent(eventName, tabMsg);
}

void ConstructManager::StartGameLoading(bool canSkipLoginOperations, Callback<void()> onComplete) {
  StartRoutine(CrCheckBeforeLoad(canSkipLoginOperations, std::move(onComplete)));
}

bool ConstructManager::IsFinishLoading() const { return _isFinishLoading; }

Routine ConstructManager::CrCheckBeforeLoad(bool canSkipLoginOperations, Callback<void()> onComplete) {
  if (!_isFinishLoading) {
    if (!canSkipLoginOperations) _hotUpdateController->Start();
    co_await Until([this] { return !_hotUpdateController->IsPatching; });
    BroadCastLoadingProgress(5);
    UnbiasedTime::Instance()->GetServerUTCTime();
    co_await ConfManager::Instance()->PreloadConfig();
    BroadCastLoadingProgress(10);
    UserInfoManager::Instance()->PostInit();
    FetchVersionHelper::Instance()->FetchGameVersion([self = Ref(this)](Protocol::UpdateSuggestion suggestion) {
      if (self) self->_updateSuggestion = suggestion, self->_isFetchedGameVersion = true;
    });
    BroadCastLoadingProgress(15);
    LoginManager::Instance()->Login();
    co_await Until([] { return !LoginManager::Instance()->IsDownloading; });
    GameDataManager::Instance()->CheckSendData();  // TODO: at the first entry into the home, once there is one.
    BroadCastLoadingProgress(20);
    co_await Until([this] { return _isFetchedGameVersion; });
    SplitPackManager::IsEnable = false;
    co_await SplitPackManager::Instance()->DoWwiseAfterSplitPackDone();
    GameAssetManager::Instance()->Init();
    ZELQualityGetting::Instance()->Touch();
    RestarterManager::Instance()->Init();
  }
  ScriptTable advice = LuaManager::NewTable();
  advice.Set("VersionCheck", FetchVersionHelper::NameOf(_updateSuggestion));
  LuaManager::FireLuaEvent("OnEvtCheckVersion", advice);
  _isFinishLoading = true;
  BroadCastLoadingProgress(100);
  onComplete();
}

void ConstructManager::BroadCastLoadingProgress(int progress, const std::string&) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("NewProgress", progress);
  LuaManager::FireLuaEvent("OnLoadingChanged", data);
}
