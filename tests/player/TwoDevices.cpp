#include "LoginAccount.pb.h"
#include "engine/files/Device.h"
#include "events/UnseenPrizeList.h"
#include "home/progress/QuestManager.h"
#include "player/OnlinePlayer.h"
#include "player/cloud/GameDataManager.h"
#include "shop/MailManager.h"

namespace {

/// The player uses two devices in turn. The saves of the devices differ, for example because both devices have granted
/// the same items, or because one device hasn't shown a prize yet. Such a difference alone must not make the player
/// choose between the saves.
struct TwoDevices : OnlinePlayerTest {
  void SetUp() override {
    SetDeviceId("hers");
    OnlinePlayerTest::SetUp();
    Sheet("Item/BonusItemInfo", "BonusId,ItemId,Quantity", "7,20001,100");
    Install();
    Restart();
    Login();
  }
  void Login() {
    GameDataManager::Instance()->FetchUserData({});
    WaitForAnswers();
  }
  void Send() {
    GameDataManager::Instance()->SendUserData();
    WaitForAnswers();
  }
};

TEST_F(TwoDevices, PrizeCollectedOnOtherDeviceIsNotShown) {
  Player()->ReceiveBonus(7);
  UnseenPrizeList::Record(7);
  Send();
  SwitchDevice("tablet");
  Login();
  EXPECT_TRUE(UnseenPrizeList::HasAny());
  SwitchDevice("hers");
  Login();
  UnseenPrizeList::Remove(7);
  WaitForAnswers();
  SwitchDevice("tablet");
  Login();
  EXPECT_FALSE(UnseenPrizeList::HasAny());
  EXPECT_EQ(Player()->Gold(), 100);
}

TEST_F(TwoDevices, MailGiftArrivesOnceInChosenSave) {
  ChangeServerState(R"({"mails": [{"Id": 9, "Items": [{"ItemId": 10001, "Quantity": 2}]}]})");
  const auto readAll = [this] {
    MailManager::Instance()->FetchMail();
    WaitForAnswers();
    MailManager::Instance()->ReadMail(9, false);
    Send();
  };
  Send();
  SwitchDevice("tablet");
  Login();
  SwitchDevice("hers");
  Login();
  readAll();
  SwitchDevice("tablet");
  Info().SetLevel(3);
  Player()->SaveData();  // the tablet is offline, so the won level is only saved locally
  Login();
  ASSERT_TRUE(TakeScriptEvent("ChooseProcess"));
  GameDataManager::Instance()->ChooseLocalData();
  WaitForAnswers();
  for (int visit = 0; visit < 2; ++visit) readAll();
  EXPECT_EQ(Player()->HammerCount(), 2);
}

TEST_F(TwoDevices, TutorialToolCausesNoSaveConflict) {
  Send();
  SwitchDevice("tablet");
  Login();
  SwitchDevice("hers");
  Player()->TutorialEnsureItem(10001, 1);
  Player()->SaveData();  // this phone is offline, so the hammer is only saved locally
  SwitchDevice("tablet");
  Player()->TutorialEnsureItem(10001, 1);
  Info().SetLevel(3);
  Player()->SaveData();
  Send();
  SwitchDevice("hers");
  Login();
  EXPECT_FALSE(TakeScriptEvent("ChooseProcess"));
  EXPECT_EQ(Info().Level(), 3);
  EXPECT_EQ(Player()->HammerCount(), 1);
}

TEST_F(TwoDevices, StarsRefundedByUpdateCauseNoSaveConflict) {
  const auto release = [this](const char* version, const char* quests) {
    DeviceFacts facts = Device::Facts();
    facts.AppVersion = version;
    Device::SetFacts(facts);
    Sheet("Quest/DayQuestInfo", "ChapterID,DayIndex,QuestID", quests);
    Install();
  };
  const auto start = [this](const char* device) {
    SwitchDevice(device);
    QuestManager::Instance()->InitAll();
    Login();
  };
  Sheet("Quest/QuestBaseInfo", "QuestId,RequireQuestID,StarCount,Progress", "sweep,,1,-1\npaint,,9,-1\nlamp,,2,-1");
  release("1.2.0", "CH_Guestroom,0,sweep\nCH_Guestroom,0,paint\nCH_Guestroom,2,lamp");
  Info().Day = 2;
  Player()->RecordCostItemData(Manager::ItemStar, -10);
  Player()->SaveData();
  Restart();
  QuestManager::Instance()->InitAll();
  Login();
  Send();
  start("tablet");
  release("1.3.0", "CH_Guestroom,0,sweep\nCH_Guestroom,2,lamp");
  start("hers");
  EXPECT_EQ(Player()->Star(), 9);
  Info().SetLevel(3);
  Player()->SaveData();
  Send();
  start("tablet");
  EXPECT_FALSE(TakeScriptEvent("ChooseProcess"));
  EXPECT_EQ(Info().Level(), 3);
  EXPECT_EQ(Player()->Star(), 9);
}

}  // namespace
