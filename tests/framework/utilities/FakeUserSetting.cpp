#include "framework/utilities/FakeUserSetting.h"

#include "app/debug/CheatWindow.h"
#include "app/debug/modules/CheatModule_FakeUser.h"
#include "engine/files/Preferences.h"
#include "framework/platform/DeviceUtility.h"
#include "net/GameSetting.h"
#include "net/Server.h"
#include "player/Player.h"

namespace {

using Tool = CheatModule_FakeUser;

struct FakeUser : WithPlayer<ServerTest> {
  CheatWindow window{"Main"};
  Ref<CheatTask> task = window.AddTask("Switch");
};

TEST_F(FakeUser, InvalidFakeUserValueIsLoggedAndKeepsPreferences) {
  Preferences::SetText("kept", "yes");
  struct Case {
    std::string gameServer, payServer, deviceId, loginId;
    const char* fault;
  };
  for (const Case& c : {Case{"", "", "", "", "Wrong GameServer"}, Case{"game/", "", "", "", "Wrong PayServer"},
                        Case{"game/", "pay/", "phone", "phone", "Wrong DeviceId"},
                        Case{"game/", "pay/", "dv_phone", "phone", "Wrong LoginId"},
                        Case{"game/", "pay/", "dv_phone", "dv_tablet", "Wrong LoginId(dv)"}}) {
    Tool::gameServer = c.gameServer, Tool::payServer = c.payServer;
    Tool::deviceId = c.deviceId, Tool::loginId = c.loginId;
    Tool::SwitchAccount(task);
    EXPECT_TRUE(TakeLogged(c.fault));
  }
  EXPECT_EQ(Preferences::GetText("kept"), "yes");
  EXPECT_FALSE(Application::ExitCode());
}

TEST_F(FakeUser, FakeUserSessionIsReadOnly) {
  const std::string own = DeviceUtility::GetDeviceId();
  Preferences::SetText("kept", "yes");
  Tool::gameServer = "game/", Tool::payServer = "pay/", Tool::deviceId = "dv_phone", Tool::loginId = "fb_secret-key";
  Tool::SwitchAccount(task);
  Frames();
  EXPECT_TRUE(Application::ExitCode());
  EXPECT_FALSE(TakeLogged("secret-key"));

  Restart();
  GameSetting::Instance()->IsNetworkAvailable = true;
  EXPECT_EQ(Preferences::GetText("kept"), "");
  EXPECT_EQ(Player()->GetLoginId() + " " + DeviceUtility::GetDeviceId(), "fb_secret-key dv_phone");
  std::vector<PostResponseType> heard;
  auto hear = [&](PostResponseType type, const Bytes&) { heard.push_back(type); };
  NetworkManager::Instance()->PostData({1}, IpConfig::OpSaveUserData, hear);
  EXPECT_EQ(heard, std::vector{PostResponseType::Error});
  NetworkManager::Instance()->PostData({1}, IpConfig::OpFetchUserData, hear);
  EXPECT_EQ(heard.size(), 1u) << "a read request was blocked";

  Tool::Reset(task);
  Frames();
  Restart();
  EXPECT_EQ(Player()->GetLoginId() + " " + DeviceUtility::GetDeviceId(), own + " " + own);
}

}  // namespace
