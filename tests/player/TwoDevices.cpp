#include "LoginAccount.pb.h"
#include "events/PaidPrizes.h"
#include "player/OnlinePlayer.h"
#include "player/cloud/GameDataManager.h"

namespace {

/// What comes on each of his devices by itself, or has only to be seen.
struct TwoDevices : OnlinePlayerTest {
  void SetUp() override {
    BeDevice("hers");
    OnlinePlayerTest::SetUp();
    Sheet("Item/BonusItemInfo", "BonusId,ItemId,Quantity", "7,20001,100");
    Install();
    Restart();
    Login();
  }
  void Login() {
    GameDataManager::Instance()->FetchUserData({});
    Settle();
  }
  void Send() {
    GameDataManager::Instance()->SendUserData();
    Settle();
  }
};

TEST_F(TwoDevices, APrizeThatHeHasTakenOnOneIsNotShownOnTheOther) {
  Player()->ReceiveBonus(7);
  PaidPrizes::Note(7);
  Send();
  TakeUp("tablet");
  Login();
  EXPECT_TRUE(PaidPrizes::HasAny());
  TakeUp("hers");
  Login();
  PaidPrizes::Strike(7);
  Settle();
  TakeUp("tablet");
  Login();
  EXPECT_FALSE(PaidPrizes::HasAny());
  EXPECT_EQ(Player()->Gold(), 100);
}

TEST_F(TwoDevices, ALessonsToolIsWorthNoQuestion) {
  Send();
  TakeUp("tablet");
  Login();
  TakeUp("hers");
  Player()->TutorialEnsureItem(10001, 1);
  Player()->SaveData();  // it has no line
  TakeUp("tablet");
  Player()->TutorialEnsureItem(10001, 1);
  Info().SetLevel(3);
  Player()->SaveData();
  Send();
  TakeUp("hers");
  Login();
  EXPECT_FALSE(Told("ChooseProcess"));
  EXPECT_EQ(Info().Level(), 3);
  EXPECT_EQ(Player()->HammerCount(), 1);
}

}  // namespace
