#include "config/ConfManager.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "events/ActivityManager.h"
#include "events/parcels/ActivityGiftData.h"
#include "player/Player.h"

namespace {

class ParcelsTest : public PlayerTest {
 protected:
  static constexpr const char* Id = ActivityManager::ACT_GIFT_NEWYEAR_2020;

  void SetUp() override {
    PlayerTest::SetUp();
    Sheet("Activity/ActivityBaseInfo",
          "ActivityId,IsActive,AllowOffline,CycleType,NoticeTime,OpenTime,CloseTime,RewardTime",
          Format("{0},true,true,1,0000,0000,2300,2300", Id));
    Sheet("Activity/ActivityForceLocalInfo", "ActivityId,Sn,Condition,DurationSeconds", "");
    Sheet("Activity/ActivityFailConditionInfo", "ActivityId", "");
    Sheet("Activity/ActivityContentInfo", "ActivityId", "");
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId", "");
    Sheet("Economy/ShopInfo", "BuyId,Price", "ten,10\nnine,9.5\nfree,soon\ntwo,2\nthree,3");
    Install();
    _hasEvent = true;
    Restart();
  }
  void Start() override {
    PlayerTest::Start();
    if (!_hasEvent) return;
    Events()->InitActivityData();
    Events()->JoinActivity(Id);
  }
  static Ref<ActivityManager> Events() { return ActivityManager::Instance(); }
  static Shared<IActivityPopGift> Parcels() { return Events()->GetActivityPopGift(Id); }
  static std::vector<std::string> Draw(std::vector<Shared<const ShopInfoData>>& rows) {
    return Events()->GetActivityPopGift(Events()->CreateActivityMiscData(Id))->SelectPopGiftData(rows);
  }

 private:
  bool _hasEvent = false;
};

TEST_F(ParcelsTest, TwoAreDrawnAndSoldOneByOne) {
  auto rows = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoDatas();
  const auto drawn = Draw(rows);
  ASSERT_EQ(drawn.size(), 2u);
  EXPECT_EQ(rows.size(), 3u);

  Parcels()->BuyGift(drawn[0]);
  KillAndStart();
  EXPECT_TRUE(Parcels()->CanPopGift());
  Parcels()->BuyGift(drawn[1]);
  EXPECT_FALSE(Parcels()->CanPopGift());
  EXPECT_EQ(Parcels()->GetPopGiftData(), drawn);

  Restart(86400);
  EXPECT_FALSE(Parcels()) << "the next run draws others";
}

TEST_F(ParcelsTest, AreAsManyAsThereAreInTheOrderOfTheirPrices) {
  auto rows = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoDatas();
  ActivityGiftData all(Id, 9);
  EXPECT_EQ(all.SelectPopGiftData(rows), (std::vector<std::string>{"two", "three", "nine", "ten", "free"}));
}

}  // namespace
