#include "config/sheets/Samples.h"
#include "config/sheets/events/ActivityForceLocalInfoSheet.h"
#include "config/sheets/player/PackBaseInfoSheet.h"
#include "config/sheets/shop/ActGoldCoinBaseInfoSheet.h"
#include "config/sheets/shop/PayerLevelSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "player/UserPaymentManager.h"

namespace {

struct ShopSheets : SampleSheets {
  void SetUp() override {
    SampleSheets::SetUp();
    levels = LoadSheetWith<PayerLevelSheet>("PayTypeName,AddPay", "low,\"0,9.99\"\nmid,\"10,49.99\"\nhigh,50");
    shop = LoadSheetWith<ShopInfoSheet>("BuyId,PayerType,PackType,BonusId,Price,BuyIdAndroid,BuyIdAndroidRel",
                                        "gold,0,coins,100,0.99,old.gold,store.gold\n"
                                        "lives,low,support,1,1.99,,\n"
                                        "moves,low,support,3201,2.50,,\n"
                                        "chest,mid,coins,101,19.90,,\n"
                                        "hearts,mid,pack_support,3231,9.99,,\n"
                                        "loud,mid,Support,3232,9.99,,\n"
                                        "vault,high,coins,102,49.99,,\n"
                                        "lives,low,support,323,0.99,,");
  }
  static std::string Ids(const TamberUtils::Rows<ShopInfoData>& rows) { return JoinColumn(rows, &ShopInfoData::BuyId); }

  Shared<const PayerLevelSheet> levels;
  Shared<const ShopInfoSheet> shop;
};

TEST_F(ShopSheets, FirstMatchingPayerLevelIsReturned) {
  const std::pair<double, const char*> cases[] = {{0, "low"},  {9.99, "low"},  {49.99f, "mid"},
                                                  {10, "mid"}, {1000, "high"}, {-1, ""}};
  for (const auto& [paid, level] : cases) EXPECT_EQ(levels->GetPayerLevelNamesByPayAmount(paid), level) << paid;
}

TEST_F(ShopSheets, ShopOffersMatchPayerLevel) {
  UserPaymentManager::Instance()->OnPaySuccess("chest");
  const std::string level = levels->GetPlayerPayType();
  EXPECT_EQ(Ids(shop->GetInitialFetchDatas()), "gold");
  EXPECT_EQ(Ids(shop->GetFirstFetchDatas(level)), "chest hearts loud");
  EXPECT_EQ(Ids(shop->GetAdditionalFetchDatas(level)), "vault lives moves lives");
  EXPECT_EQ(Ids(shop->GetAdditionalFetchDatas("nobody")), "lives moves lives chest hearts loud vault");
  EXPECT_EQ(Ids(shop->GetShopDatasByPayerType("coins")), "gold chest vault");
  EXPECT_EQ(Ids(shop->GetShopDatasByPackTypeAndPayerTypeAndBonus("low", "support", {1, 3201, 3231})), "lives moves");
  EXPECT_EQ(shop->GetBuyIdBySdkSku("old.gold"), "gold");
  EXPECT_FALSE(shop->GetShopDataByPlatformBuyId("old.gold"));
  EXPECT_EQ(shop->GetShopInfoData("moves")->Price, "2.50");
}

TEST_F(ShopSheets, SupportGiftTypeFollowsBonusIdDigits) {
  EXPECT_EQ(Ids(*shop->GetShopInfoDatasByType(ActGiftType::Energy)), "lives hearts");
  EXPECT_FALSE(shop->GetShopInfoDataByBonusId(1)) << "a replaced row is still found";
  EXPECT_EQ(shop->GetRandomGiftByPayLevel(ActGiftType::Energy, 20)->BuyId, "hearts");
  EXPECT_FALSE(shop->GetRandomGiftByPayLevel(ActGiftType::Energy, 99));
  EXPECT_FALSE(shop->GetRandomGiftByPayLevel(ActGiftType::PropIn, 0));
  EXPECT_TRUE(TakeLogged("no such bonus startwith 322"));
}

TEST_F(ShopSheets, GiftCooldownsCanBeChanged) {
  auto gifts = LoadSheetWith<ActGoldCoinBaseInfoSheet>("GoldCoinGiftID,PopCD,StayCD", "3,60,90");
  gifts->SetPopCD(3, 600);
  gifts->SetStayCD(4, 1);
  EXPECT_TRUE(TakeLogged("gift id:    4"));
  EXPECT_EQ(gifts->GetActGoldCoinBaseInfoData(3)->PopCD, 600);
  EXPECT_EQ(gifts->GetActGoldCoinBaseInfoData(3)->StayCD, 90);
}

using EventSheets = SampleSheets;

TEST_F(EventSheets, ForcedRunsStaySorted) {
  auto runs = LoadSheetWith<ActivityForceLocalInfoSheet>("ActivityId,Sn", "Act_A,3\nAct_B,0\nAct_A,1\nAct_A,2");
  EXPECT_FALSE(runs->GetSortedActivityForceLocalInfoDataList("Act_C"));
  runs->GetSortedActivityForceLocalInfoDataList("Act_A");
  EXPECT_EQ(JoinColumn(*runs->GetActivityForceLocalInfoDataList("Act_A"), &ActivityForceLocalInfoData::Sn), "1 2 3");
}

TEST_F(EventSheets, OnlyEnabledPacksAreIndexed) {
  auto packs = LoadSheetWith<PackBaseInfoSheet>(
      "PackName,AbPath,PackTags,ActivityIdArr,Enabled",
      "Trip,map,\"Activity,,Big\",Act_Trip,true\nTrip,old,Activity,Act_Old,false\nTrip,car,Activity,,true");
  EXPECT_EQ(JoinColumn(*packs->GetPackBaseInfoDataList("Trip"), &PackBaseInfoData::AbPath), "map old car");
  EXPECT_EQ(JoinColumn(*packs->GetDataListWithTag("Activity"), &PackBaseInfoData::AbPath), "map car");
  EXPECT_EQ(JoinColumn(*packs->GetDataListWithActivityId("Act_Trip"), &PackBaseInfoData::AbPath), "map");
  EXPECT_FALSE(packs->GetDataListWithTag(""));
  EXPECT_FALSE(packs->GetDataListWithActivityId("Act_Old"));
}

}  // namespace
