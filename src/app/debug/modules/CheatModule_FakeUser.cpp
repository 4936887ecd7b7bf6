#include "app/debug/modules/CheatModule_FakeUser.h"

#include "app/debug/CheatManager.h"
#include "app/debug/CheatWindow.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/Preferences.h"
#include "framework/utilities/FakeUserSetting.h"
#include "net/IpConfig.h"
#include "player/UserInfoManager.h"
#include "social/SocialAccountManager.h"

using Tessel::Construct::UserInfoManager;

namespace {

using Names = std::vector<std::string>;

Ref<FakeUserSetting> Stored() { return FakeUserSetting::Instance(); }

const Names& GameServers() {
  static const Names list{"", IpConfig::RELEASE_SERVER_ADDRESS_GAME(), IpConfig::OUT_TEST_SERVER_ADDRESS_GAME};
  return list;
}
const Names& PayServers() {
  static const Names list{"", IpConfig::RELEASE_SERVER_ADDRESS_PAY(), IpConfig::OUT_TEST_SERVER_ADDRESS_PAY};
  return list;
}

/// Returns `stored` if it is one of the servers, otherwise the first server.
std::string Known(const Names& servers, const std::string& stored) {
  return std::ranges::count(servers, stored) > 0 ? stored : servers.front();
}

bool IsDeviceId(const std::string& id) { return id.starts_with("dv_"); }

}  // namespace

void CheatModule_FakeUser::Init(Ref<CheatManager>) {}

void CheatModule_FakeUser::AddTasks(Ref<CheatManager> manager) {
  manager->AddMainTask("用户/服务器")
      ->AppendDropDown([] { return GameServers(); },
                       [] { return gameServer = Known(GameServers(), Stored()->GameServer()); },
                       [](int at) { gameServer = GameServers()[at]; })
      ->AppendDropDown([] { return PayServers(); },
                       [] { return payServer = Known(PayServers(), Stored()->PayServer()); },
                       [](int at) { payServer = PayServers()[at]; });
  manager->AddMainTask("用户/DeviceId")
      ->AppendInput([] { return deviceId = Stored()->DeviceId(); }, [](std::string text) { deviceId = text; });
  manager->AddMainTask("用户/LoginId")
      ->AppendInput([] { return loginId = Stored()->LoginId(); },
                    [](std::string text) { loginId = text.empty() ? deviceId : text; });
  manager->AddMainTask("用户/切换")
      ->AppendLabel([] { return std::string((enabled = Stored()->Enabled()) ? "开" : "关"); })
      ->AppendButton("切换", &CheatModule_FakeUser::SwitchAccount)
      ->AppendButton("重置", &CheatModule_FakeUser::Reset);
}

std::string CheatModule_FakeUser::Fault() {
  if (gameServer.empty()) return "Wrong GameServer";
  if (payServer.empty()) return "Wrong PayServer";
  if (!IsDeviceId(deviceId)) return "Wrong DeviceId";
  if (!IsDeviceId(loginId) && !loginId.starts_with("fb_")) return "Wrong LoginId";
  if (IsDeviceId(loginId) && loginId != deviceId) return "Wrong LoginId(dv)";
  return "";
}

void CheatModule_FakeUser::SwitchAccount(Ref<CheatTask> task) {
  if (const std::string fault = Fault(); !fault.empty()) return Log::Error(fault);
  Log::Info("GameServer: {}", gameServer);
  Log::Info("PayServer: {}", payServer);
  Log::Info("DeviceId: {}", SocialAccountManager::ShortenForLog(deviceId));
  ClearLocalData();
  Log::Info("LoginId: {}", SocialAccountManager::ShortenForLog(loginId));
  Stored()->SetGameServer(gameServer);
  Stored()->SetPayServer(payServer);
  Stored()->SetDeviceId(deviceId);
  Stored()->SetLoginId(loginId);
  Stored()->SetEnabled(true);
  task->ParentWindow->Close();
  CloseApp();
}

void CheatModule_FakeUser::Reset(Ref<CheatTask> task) {
  Stored()->SetEnabled(false);
  Stored()->Clear();
  ClearLocalData();
  task->ParentWindow->Close();
  CloseApp();
}

void CheatModule_FakeUser::ClearLocalData() {
  UserInfoManager::Instance()->closed = true;  // prevents another save of the player's data when the game quits
  Files::DeleteMatching(Paths::Persistent(), "User*.bin");
  Preferences::DeleteAll();
  Preferences::FlushNow();
}

void CheatModule_FakeUser::CloseApp() { Application::Quit(0); }
