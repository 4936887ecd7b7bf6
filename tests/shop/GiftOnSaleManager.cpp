#include "shop/GiftOnSaleManager.h"

#include "clock/TimeUtility.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/UnLockRegionEvent.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "shop/Shop.h"
#include "shop/conditions/ConditionFactory.h"

using MarlowFramework::MarlowEventManager;

namespace {

constexpr int Hour = 3600;

struct Gifts : ShopTest {
  void FillSheets() override {
    Sheet("KeyValue/KeyValueInfo", "Key,ValueStr",
          "LifeMax,5\nInitialLife,5\nLifeRecoverTime,1800\nSpecialOfferMaxShowCount,2\nSpecialOfferGiftLevel,5\n"
          "SupportPackPopCD,7200\nSupportPackStayCD,3600");
    Sheet("Economy/PayerLevel", "PayTypeName,AddPay", "low,0");
    Sheet("Economy/ShopInfo", "BuyId,BuyIdAndroidRel,Price,BonusId,PayerType,PackType",
          "a,a,0.99,301,low,lost\nb,b,0.99,302,low,lost\nregion,c,0.99,303,low,region\n"
          "moves,d,0.99,3201,low,support\nlives,e,0.99,3231,low,support");
    Sheet("Item/BonusItemInfo", "BonusId,ItemId,Quantity", "3201,10001,3");
    Sheet("Economy/ActGoldCoinBaseInfo", "GoldCoinGiftID,PopCD,StayCD",
          "301,7200,3600\n302,7200,3600\n303,7200,3600\n3201,0,0\n3231,0,0");
    Sheet("Economy/GiftTypeInfo", "GiftType,PackType,Priority,Prerequisite",
          "SpecialGift,region,1,UnLockNewRegion\nSpecialGift,lost,5,\"LevelContinuousFail-Ge,3\"\nOther,lost,9,\n"
          "SpecialGift,lost,0,\"LevelFailNoLife-Le,much\"");
  }
  void Start() override {
    ShopTest::Start();
    Info().SetLevel(5);
    Result().ContinuousFailCount = 3;
    Override("AttentionGate.CurrentHolder", "function() return AttentionGate.Holder.Nobody end");
  }
  static PuzzleResultToConstruct& Result() { return ConstructManager::Instance()->PuzzleResult(); }
  static Ref<GiftOnSaleManager> Sales() { return GiftOnSaleManager::Instance(); }
  static std::string Icons() {
    std::vector<std::string> ids;
    for (const auto& offer : Sales()->ShowIconSpecialOfferGifts()) ids.push_back(offer.ShopBuyId);
    std::ranges::sort(ids);
    return Join(ids, " ");
  }
};

TEST_F(Gifts, SpecialOfferStaysUntilPurchaseOrExpiry) {
  EXPECT_TRUE(Sales()->CheckPopSpecialOfferGift());
  const ScriptTable panel = TakeScriptEvent("PanelSpecialOffer");
  EXPECT_TRUE(panel.Get<ScriptFunction>("onClose"));
  const std::string first = panel.Get<std::string>("ProductID");
  EXPECT_EQ(Icons(), first);
  KillAndStart();
  EXPECT_EQ(Icons(), first);

  Sales()->CheckShowSpecialOfferGift();
  EXPECT_EQ(Icons(), "a b") << "the same pack was offered twice";
  TakeScriptEvent("PanelSpecialOffer");
  EXPECT_FALSE(Sales()->CheckPopSpecialOfferGift()) << "a third offer was opened";
  Sales()->BuySpecialOfferGift("a");
  EXPECT_EQ(Icons(), "b");
  Pass(Hour);
  EXPECT_EQ(Icons(), "");
  EXPECT_FALSE(Sales()->CheckPopSpecialOfferGift()) << "a new offer opened too soon after the last ones";
  Pass(Hour);
  EXPECT_TRUE(Sales()->CheckPopSpecialOfferGift());
}

TEST_F(Gifts, NoNewOfferOpensWhenAllPacksAreOffered) {
  Sheet("KeyValue/KeyValueInfo", "Key,ValueStr", "LifeMax,5\nSpecialOfferMaxShowCount,9\nSpecialOfferGiftLevel,5");
  Install();
  Restart();
  for (bool opens : {true, true, false}) EXPECT_EQ(Sales()->CheckPopSpecialOfferGift(), opens);
  EXPECT_EQ(Icons(), "a b");
}

TEST_F(Gifts, NewRegionOpensItsOfferOnce) {
  Result().ContinuousFailCount = 0;
  Sales()->Touch();
  GameScreenPlayFinishedEvent("before").Raise();
  EXPECT_FALSE(TakeScriptEvent("PanelSpecialOffer"));
  MarlowEventManager::instance()->Raise(UnLockRegionEvent("Pool"));
  EXPECT_FALSE(Sales()->CheckPopSpecialOfferGift()) << "the offer interrupted the scene of the new region";
  GameScreenPlayFinishedEvent("after").Raise();
  Frames(2, 0.25);
  EXPECT_EQ(TakeScriptEvent("PanelSpecialOffer").Get<std::string>("ProductID"), "region");
  GameScreenPlayFinishedEvent("later").Raise();
  Frames(2, 0.25);
  EXPECT_FALSE(TakeScriptEvent("PanelSpecialOffer"));
}

TEST_F(Gifts, SupportPackStaysOfferedForOneHour) {
  int left = 0;
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Step), 3201);
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Energy), -1) << "two support packs were offered at the same time";
  KillAndStart();
  Pass(600);
  EXPECT_EQ(Sales()->GetStayingPopGift(left)->BuyId, "moves");
  EXPECT_NEAR(left, Hour - 600, 2);
  Pay("moves");
  EXPECT_FALSE(Sales()->GetStayingPopGift(left));

  Pass(2 * Hour);
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Energy), 3231);
  // The server's save replaces the local one, and has no records of offers.
  Info().PopGiftTimeRecords = Info().PopGiftPurchasedRecords = "";
  EXPECT_FALSE(Sales()->GetStayingPopGift(left));
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Step), 3201);
}

TEST_F(Gifts, OfferExpiresAfterFastClockIsCorrected) {
  Pass(365 * 24 * Hour);
  Sales()->CheckShowSpecialOfferGift();
  Sales()->GetPopGift(ActGiftType::Step);
  Restart(-365 * 24 * Hour);
  int left = 0;
  EXPECT_EQ(Sales()->GetStayingPopGift(left)->BuyId, "moves");
  EXPECT_EQ(left, Hour);
  EXPECT_NE(Icons(), "");
  Restart(Hour);
  EXPECT_EQ(Icons(), "");
  EXPECT_FALSE(Sales()->GetStayingPopGift(left));
  Pass(Hour);
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Step), 3201);
}

TEST_F(Gifts, DamagedOfferRecordsAreIgnored) {
  Player()->LocalUserData.SetSpecialOfferGiftData("[{");
  Info().PopGiftTimeRecords = R"({"3201": "soon"})";
  Info().PopGiftPurchasedRecords = "[]";
  Player()->SaveData();
  Restart();
  EXPECT_EQ(Icons(), "");
  EXPECT_EQ(Sales()->GetPopGift(ActGiftType::Step), 3201);
  EXPECT_TRUE(Sales()->CheckPopSpecialOfferGift());
}

TEST_F(Gifts, OfferConditionsAreEvaluatedAsWrittenInTable) {
  PuzzleResultToConstruct& last = Result();
  last.IsSuccess = true;
  last.ContinuousSuccessCount = 2, last.ContinuousFailCount = 0, last.BuyPlusFiveCount = 1;
  last.AddUseItem(10001), last.AddUseItem(10006), last.AddUseItem(10006);
  const std::pair<const char*, bool> cases[] = {{"LevelContinuousWin-Ge,2", true},
                                                {"Foo-Ge,2", true},
                                                {"LevelContinuousWin,2", false},
                                                {"levelcontinuousfail - LT , 1 ", true},
                                                {"LevelContinuousFail-Lt", false},
                                                {"LevelContinuousFail-Lt,one", false},
                                                {"BuyPlusFiveCount-Eq,1", true},
                                                {"UseItemTypeCount-Ge,2", true},
                                                {"UseItemsCount-Ge,10001-1,10006-2", true},
                                                {"UseItemsCount-Ge,10001-2,10006-2", false},
                                                {"UseItemsCount-Le,10007-0", false},
                                                {"UseItemsCount-Ge,10001", false},
                                                {"UseItemsCount-Ge", true},
                                                {"LevelFailNoLife-Le,9", false},
                                                {"UnLockNewRegion", false}};
  for (auto [text, holds] : cases) EXPECT_EQ(ConditionFactory::CreateCondition(text)->CheckCondition(), holds) << text;
  last.IsSuccess = false;
  for (const char* text : {"BuyPlusFiveCount-Eq,1", "UseItemTypeCount-Ge,2", "UseItemsCount-Ge"})
    EXPECT_FALSE(ConditionFactory::CreateCondition(text)->CheckCondition()) << text;
  EXPECT_FALSE(ConditionFactory::CreateCondition(""));
}

}  // namespace
