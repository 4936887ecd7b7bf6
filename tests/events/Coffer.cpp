#include "events/coffer/SafeboxActivity.h"

#include "LoginAccount.pb.h"
#include "events/Events.h"
#include "events/entrances/ActivityEntranceManagerContainer.h"
#include "home/scene/ConstructManager.h"
#include "puzzle/play/panels/SuccessPanelManager.h"
#include "shop/PayResultData.h"

namespace {

/// Open from midnight to eleven in the evening; rewards until half past eleven.
class CofferTest : public EventsTest {
 protected:
  static constexpr const char* Id = ActivityManager::SAFEBOX;
  static constexpr int Bonus = 1100;

  void SetUp() override {
    EventsTest::SetUp();
    joined = Id;
    Sheet("Activity/ActivityContentInfo", "ActivityId,EntranceIds", Format("{0},Coffer", Id));
    Sheet("Activity/ActivityCurrencyInfo", "CurrencyID,ActivityId", "");
    Sheet("Activity/Safebox/SafeboxInfo",
          "PayerTarget,BuyId,TriggerThresholdOverride,MaxLimitOverride,ClaimRatioOverride", "poor,coffer,900,2400,3");
    Sheet("Economy/PayerLevel", "PayTypeName,AddPay", "poor,");
    Sheet("Economy/ShopInfo", "BuyId,Price,BonusId", Format("coffer,2,{0}", Bonus));
    Sheet("Item/BonusItemInfo", "BonusId,ItemId,Quantity", Format("{0},20001,0", Bonus));
    Calendar(Format("{0},1,0000,0000,2300,2330", Id));
    RunScript(R"(
      PurchaseFunctions = { Instance = {} }
      function PurchaseFunctions.Instance:OnBuyProductByID(_, product, answer)
        AskedProduct, AnswerSale = product, answer
        SafeboxActivity.NotePayment(product)
      end
    )",
              "shop");
  }

  static Ref<SafeboxActivity> Coffer() { return Events()->GetActivity<SafeboxActivity>(Id); }
  static bool HasIcon() { return !ActivityEntranceManagerContainer::Instance()->CheckEntrance().empty(); }
  /// Gives what the panel after the level is told.
  static Shared<SafeboxSuccData> Win(int coins) {
    Told("Safebox/CSPPreSuccess");
    ConstructManager::Instance()->PuzzleResult().RewardCoin = coins;
    Tell(ActUniEventType::LevelSucc);
    SuccessPanelManager::Instance()->OpenSuccessPanel();
    const auto told = Told("Safebox/CSPPreSuccess");
    return told ? std::dynamic_pointer_cast<SafeboxSuccData>(told.Get<Shared<LevelPanelData>>("SuccData")) : nullptr;
  }
  void Buy() {
    Coffer()->TakeMyMoney([this](Callback<void()> showGold) { ++paid, showGold(); }, [this] { ++failed; });
  }
  /// By a parcel at home; with the gold that it has brought into another save of his.
  static void Deliver(int gold = 0) {
    PayResultDataInternal order{.localProductId = "coffer", .gold = gold};
    SafeboxActivity::NoteDelivery(order);
    SafeboxActivity::CheckRebuy(Bonus);
  }
  static void Answer(bool isPaid) { ScriptGlobal<Callback<void(bool)>>("AnswerSale")(isPaid); }

  int paid = 0, failed = 0;
};

TEST_F(CofferTest, ShowsNothingToWhoHasNotHeardOfItButFills) {
  joined = "";
  Restart(Day);
  EXPECT_FALSE(Win(50));
  EXPECT_EQ(Coffer()->SafeboxTokenValue(), 150);
  Events()->JoinActivity(Id);
  EXPECT_TRUE(Win(50));
}

TEST_F(CofferTest, FillsWithTheCoinsOfWonLevels) {
  struct {
    int before, coins, after;
  } const levels[] = {{0, 0, 0}, {0, 50, 150}, {890, 10, 920}, {2300, 50, 2400}, {2400, 50, 2400}};
  for (const auto& level : levels) {
    Coffer()->SetSafeboxTokenValue(level.before);
    const auto shown = Win(level.coins);
    EXPECT_EQ(Coffer()->SafeboxTokenValue(), level.after);
    EXPECT_EQ(shown != nullptr, level.after > level.before);
    if (!shown) continue;
    EXPECT_EQ(std::tuple(shown->FromTokenValue, shown->ToTokenValue, shown->CollectTokenValue, shown->GameCoinValue),
              std::tuple(level.before, level.after, level.after - level.before, level.coins));
  }
  KillAndStart();
  EXPECT_EQ(Coffer()->SafeboxTokenValue(), 2400);
}

TEST_F(CofferTest, IsSoldOnceWithAllThatLiesInIt) {
  Coffer()->SetSafeboxTokenValue(899);
  Buy();
  EXPECT_EQ(failed, 1);
  Coffer()->SetSafeboxTokenValue(900);
  const int gold = Player()->Gold();
  Buy();
  EXPECT_EQ(ScriptGlobal<std::string>("AskedProduct"), "coffer");
  Answer(false);
  EXPECT_EQ(std::pair(failed, Player()->Gold()), std::pair(2, gold));

  Buy();
  Win(20);  // the store takes its time
  Answer(true);
  EXPECT_EQ(std::pair(paid, Player()->Gold()), std::pair(1, gold + 960));
  EXPECT_EQ(Told("PanelDayOverBonus2").Get<int>("GoldBeforeReward"), gold);
  EXPECT_FALSE(HasIcon());

  Answer(true);
  Buy();
  SafeboxActivity::CheckRebuy(Bonus);
  KillAndStart();
  SafeboxActivity::CheckRebuy(Bonus);
  EXPECT_EQ(std::tuple(paid, failed, Player()->Gold()), std::tuple(1, 4, gold + 960)) << "it was paid already";
  EXPECT_FALSE(Win(20));
}

TEST_F(CofferTest, WhatIsPaidForArrivesAfterAnOlderSaveAndAfterARestart) {
  Coffer()->SetSafeboxTokenValue(1000);
  const int gold = Player()->Gold();
  Buy();
  Info().DeleteActivityData();
  Events()->InitActivityData();
  Answer(true);
  EXPECT_EQ(Player()->Gold(), gold + 1000) << "the server's save knew of an empty coffer";

  Coffer()->Reset();
  Coffer()->SetSafeboxTokenValue(1200);
  KillAndStart();
  SafeboxActivity::CheckRebuy(Bonus + 1);
  EXPECT_EQ(Player()->Gold(), gold + 1000) << "another product's bonus";
  SafeboxActivity::CheckRebuy(Bonus);
  EXPECT_EQ(Player()->Gold(), gold + 2200);

  Coffer()->Reset();
  Deliver();
  EXPECT_EQ(Player()->Gold(), gold + 3100) << "the next coffer is still empty";
  EXPECT_TRUE(HasIcon()) << "and goes on filling";

  Events()->DestroyAllActivity();
  SafeboxActivity::CheckRebuy(Bonus + 1);
  Deliver();
  EXPECT_EQ(Player()->Gold(), gold + 4000) << "there is no coffer any more";
}

TEST_F(CofferTest, WhatIsPaidForArrivesThoughAnUpdateSellsTheCofferByAnotherName) {
  Sheet("Item/BonusItemInfo", "BonusId,ItemId,Quantity",
        Format("{0},20001,0\n{1},20001,0\n7,20001,100", Bonus, Bonus + 1));
  for (const char* others : {"", "\nrich,coffer,900,2400,3"}) {
    const auto sell = [&](const std::string& coffers) {
      Sheet("Activity/Safebox/SafeboxInfo",
            "PayerTarget,BuyId,TriggerThresholdOverride,MaxLimitOverride,ClaimRatioOverride", coffers);
      Sheet("Economy/ShopInfo", "BuyId,Price,BonusId", Format("coffer,2,{0}\ndear,3,{1}\npurse,1,7", Bonus, Bonus + 1));
      Install();
      KillAndStart();
    };
    sell("poor,coffer,900,2400,3");
    Coffer()->Reset();
    Coffer()->SetSafeboxTokenValue(1500);
    const int gold = Player()->Gold();
    Buy();
    sell(std::string("poor,dear,900,2400,3") + others);
    SafeboxActivity::CheckRebuy(7);
    EXPECT_EQ(Player()->Gold(), gold);
    for (int answer = 0; answer < 2; ++answer) SafeboxActivity::CheckRebuy(Bonus);
    EXPECT_EQ(Player()->Gold(), gold + 1500) << others;
    Coffer()->Reset();
    Deliver();
    EXPECT_EQ(Player()->Gold(), gold + 2400) << "a second payment, approved when the next coffer is another one";
    EXPECT_TRUE(HasIcon());
  }
}

/// One parcel brings both, and the store answers in any order.
TEST_F(CofferTest, GoldOfAnotherSaveLeavesThatOfAnOpenPaymentAlone) {
  for (bool isNextRun : {false, true}) {
    Coffer()->Reset();
    Coffer()->SetSafeboxTokenValue(1500);
    Buy();
    if (isNextRun) Restart(Day);
    const int before = Player()->Gold();
    Deliver(2000);
    EXPECT_EQ(Player()->Gold(), before + 2000);
    EXPECT_EQ(SafeboxActivity::GoldDue(Bonus), 1500);
    Deliver();
    EXPECT_EQ(Player()->Gold(), before + 3500);
  }
}

/// It reaches another device, which has got his save.
TEST_F(CofferTest, ALateAnswerBringsTheSumThatWasPaidForAndLeavesTheNextCofferAlone) {
  Coffer()->SetSafeboxTokenValue(1500);
  const int gold = Player()->Gold();
  Buy();
  Win(100);
  const auto uploaded = Info().GenerateProtoData();
  Reinstall();
  Info().OverwriteUserInfo(uploaded);
  for (int day = 1; day <= 2; ++day) {
    Restart(Day);
    Events()->JoinActivity(Id);
    Win(10);
    EXPECT_EQ(SafeboxActivity::GoldDue(Bonus), day == 1 ? 1500 : 900) << "he has it, and nothing is noted any more";
    if (day == 1) SafeboxActivity::CheckRebuy(Bonus);
    EXPECT_EQ(Player()->Gold(), gold + 1500);
    EXPECT_EQ(Coffer()->SafeboxTokenValue(), 30);
    EXPECT_TRUE(HasIcon());
  }
}

TEST_F(CofferTest, CanStillBeBoughtInTheRewardPeriodAndBeginsAnewWithTheNextRun) {
  EXPECT_TRUE(HasIcon());
  Restart(23 * 3600 + 60 - Events()->TimeNow() % 86400);
  for (auto [coins, stays] : {std::pair{899, false}, {900, true}}) {
    Coffer()->SetSafeboxTokenValue(coins);
    EXPECT_EQ(HasIcon(), stays);
  }
  EXPECT_FALSE(Win(50));
  Restart(3 * 3600);
  EXPECT_EQ(Coffer()->SafeboxTokenValue(), 0);
  EXPECT_TRUE(HasIcon());
  TimeUtility::SaveTimeOffset(-3 * 3600);  // the clock was ahead
  Restart();
  EXPECT_EQ(Coffer()->SafeboxTokenValue(), 900);
}

TEST_F(CofferTest, GoldOfTheNextRunIsNotInThisOnesThoughTheClockGoesToAndFro) {
  for (auto [day, coins] : {std::pair{1, 0}, {0, 0}, {1, 150}}) {
    TimeUtility::SaveTimeOffset(day * Day);
    Restart();
    EXPECT_EQ(Coffer()->SafeboxTokenValue(), coins);
    if (day == 1) Win(50);
  }
}

}  // namespace
