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

ConstructManager::ConstructManager() = default;
ConstructManager::~ConstructManager() = default;

void ConstructManager::OnWake() {
  Singleton::OnWake();
  if (IsDuplicate) return;
  MarlowFramework::ABTestManager::Instance()->Touch();
  _hotUpdateController = std::make_unique<HotUpdateController>();
}

void ConstructManager::OnFrame() {
  if (_finished) UserInfoManager::Instance()->Tick();
}

void ConstructManager::StartGameLoading(bool canSkipLoginOperations, Callback<void()> onComplete) {
  StartRoutine(Load(canSkipLoginOperations, std::move(onComplete)));
}

bool ConstructManager::IsFinishLoading() const { return _finished; }

Routine ConstructManager::Load(bool canSkipLoginOperations, Callback<void()> onComplete) {
  if (!_finished) {
    if (!canSkipLoginOperations) _hotUpdateController->Start();
    co_await Until([this] { return !_hotUpdateController->IsPatching; });
    BroadCastLoadingProgress(5);
    UnbiasedTime::Instance()->GetServerUTCTime();
    co_await ConfManager::Instance()->PreloadConfig();
    BroadCastLoadingProgress(10);
    UserInfoManager::Instance()->PostInit();
    FetchVersionHelper::Instance()->FetchGameVersion([self = Ref(this)](Protocol::UpdateSuggestion suggestion) {
      if (self) self->_updateSuggestion = FetchVersionHelper::NameOf(suggestion);
    });
    BroadCastLoadingProgress(15);
    LoginManager::Instance()->Login();
    co_await Until([] { return !LoginManager::Instance()->IsDownloading; });
    GameDataManager::Instance()->CheckSendData();  // TODO: at the first entry into the home, once there is one.
    BroadCastLoadingProgress(20);
    co_await Until([this] { return _updateSuggestion.has_value(); });
    SplitPackManager::IsEnable = false;
    co_await SplitPackManager::Instance()->DoWwiseAfterSplitPackDone();
    GameAssetManager::Instance()->Init();
    ZELQualityGetting::Instance()->Touch();
    RestarterManager::Instance()->Init();
  }
  ScriptTable advice = LuaManager::NewTable();
  advice.Set("VersionCheck", *_updateSuggestion);
  LuaManager::FireLuaEvent("OnEvtCheckVersion", advice);
  _finished = true;
  BroadCastLoadingProgress(100);
  onComplete();
}

void ConstructManager::BroadCastLoadingProgress(int progress) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("NewProgress", progress);
  LuaManager::FireLuaEvent("OnLoadingChanged", data);
}
