#include "social/BoundAccount.h"

#include "LoginAccount.pb.h"
#include "engine/devices/ServiceDesk.h"
#include "engine/devices/Social.h"
#include "engine/files/Files.h"
#include "net/TesselHttpManager.h"
#include "player/OnlinePlayer.h"
#include "shop/UnhandledOrders.h"
#include "social/FacebookManager.h"

namespace {

/// A guest, whose social account the server does not know yet.
struct Binding : OnlinePlayerTest {
  std::string heard;

  void SetUp() override {
    OnlinePlayerTest::SetUp();
    Files::WriteText(Data() + "/Devices/social.json",
                     R"({"id": "new", "name": "New", "email": "", "token": "secret", "picture": "", "friends": []})");
    Steer(R"({"social_tokens": {"secret": "new"}})");
  }
  Callback<void(bool)> Hear(const char* who) {
    return [this, who](bool success) { heard += std::string(who) + (success ? "+ " : "- "); };
  }
  static Shared<ISocialAccount> Account() { return SocialAccountManager::Instance()->FacebookAccount(); }
  void Settle(size_t answers) {
    EXPECT_TRUE(WaitFor([&] { return heard.size() >= answers * 3 && TesselHttpManager::Instance()->IsIdle(); }));
  }
  std::string Take() { return std::exchange(heard, ""); }
};

TEST_F(Binding, BindsAndUnbindsAndAKillForgetsNeither) {
  const std::string guest = Player()->GetLoginId();
  Account()->Login(Hear("a"));
  Settle(1);
  EXPECT_EQ(Take(), "a+ ");
  EXPECT_EQ(Info().LoginId, "fb_new");
  KillAndStart();
  EXPECT_EQ(Info().LoginId, "fb_new");
  EXPECT_EQ(FacebookManager::Instance()->FacebookId(), "new");
  Account()->Logout(Hear("b"));
  Settle(1);
  EXPECT_EQ(Take(), "b+ ");
  KillAndStart();
  EXPECT_EQ(Info().LoginId, guest);
}

TEST_F(Binding, ARefusalChangesNothing) {
  const std::string guest = Player()->GetLoginId();
  for (const char* fault : {"code=13", "code=15", "page", "status=500"}) {
    Steer(Format(R"({{"faults": {{"bindUserData": "{0}"}} }})", fault));
    Account()->Login(Hear("a"));
    Settle(1);
    EXPECT_EQ(Take(), "a- ") << fault;
    EXPECT_EQ(Info().LoginId, guest) << fault;
  }
  Account()->Logout(Hear("b"));
  EXPECT_EQ(Take(), "b- ") << "nobody is bound";
}

TEST_F(Binding, EveryoneWhoAsksHearsTheEnd) {
  ServiceDesk::Plan("Social", "SignIn", {.never = true});
  Account()->Login(Hear("a"));
  ASSERT_TRUE(WaitFor([] { return FacebookManager::Instance()->IsLoginFBing(); }));
  Account()->Login(Hear("b"));
  Settle(2);
  EXPECT_EQ(Take(), "a- b+ ");
  EXPECT_TRUE(WaitFor([] { return Player()->LocalUserData.FaceName() == "New"; }));
  Account()->Logout(Hear("o"));
  Settle(1);
  EXPECT_EQ(Take(), "o+ ");
  EXPECT_EQ(Player()->LocalUserData.FaceName(), "") << "the next to play here may be somebody else";

  ServiceDesk::Plan("Social", "Ask", {.data = Json().Set("name", "Late"), .frames = 200});
  Account()->Login(Hear("a"));
  Settle(1);
  Account()->Logout(Hear("o"));
  Settle(1);
  Frames(200);
  EXPECT_EQ(Take(), "a+ o+ ");
  EXPECT_EQ(Player()->LocalUserData.FaceName(), "");

  ServiceDesk::Plan("Social", "SignIn", {.success = false, .frames = 5});
  ServiceDesk::Plan("Social", "SignIn", {.frames = 20});
  Account()->Login(Hear("a"));
  Frames(2);
  Account()->Login(Hear("b"));
  Settle(2);
  EXPECT_EQ(Take(), "a- b+ ") << "the old dialog's end is not the new one's";
  SocialAccountManager::Instance()->AppleAccount()->Login(Hear("c"));
  Settle(1);
  EXPECT_EQ(Take(), "c- ");
}

TEST_F(Binding, AQuestionThatIsTakenBackEndsTheBind) {
  Files::WriteText(
      Data() + "/Devices/social.json",
      R"({"id": "kaveh", "name": "Kaveh", "email": "", "token": "token of kaveh", "picture": "", "friends": []})");
  Account()->Login(Hear("a"));
  ASSERT_TRUE(WaitFor([] { return static_cast<bool>(Told("ChooseProcess")); })) << "his account has another save";
  EXPECT_EQ(heard, "");
  GameDataManager::Instance()->FetchUserData([](GameDataManager::Answer) {});
  Settle(1);
  EXPECT_EQ(Take(), "a+ ");
}

TEST_F(Binding, GoodsStayWithTheAccountThatHasThemThoughNobodyHeardSo) {
  GameDataManager::Instance()->FetchUserData({});
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
  UnhandledOrders::Note({.transactionId = "order 1", .localProductId = "coins"});
  Player()->OnPaySuccess("coins");
  UnhandledOrders::End("order 1");
  Steer(R"({"faults": {"saveUserData": "cut=3"}})");
  GameDataManager::Instance()->SendUserData();
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
  Steer(R"({"faults": {"saveUserData": ""}})");

  Files::WriteText(
      Data() + "/Devices/social.json",
      R"({"id": "kaveh", "name": "Kaveh", "email": "", "token": "token of kaveh", "picture": "", "friends": []})");
  Account()->Login(Hear("a"));
  ASSERT_TRUE(WaitFor([] { return static_cast<bool>(Told("ChooseProcess")); }));
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
  GameDataManager::Instance()->ChooseWebData();
  EXPECT_TRUE(UnhandledOrders::All().empty());
}

}  // namespace
