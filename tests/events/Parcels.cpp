#include "config/ConfManager.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "events/Events.h"
#include "events/parcels/ActivityGiftData.h"

namespace {

class ParcelsTest : public EventsTest {
 protected:
  static constexpr const char* Id = ActivityManager::ACT_GIFT_NEWYEAR_2020;

  void SetUp() override {
    EventsTest::SetUp();
    joined = Id;
    Sheet("Economy/ShopInfo", "BuyId,Price", "ten,10\nnine,9.5\nfree,soon\ntwo,2\nthree,3");
    StartWithCalendar(Format("{0},1,0000,0000,2300,2300", Id));
  }
  static Shared<IActivityPopGift> Parcels() { return Events()->GetActivityPopGift(Id); }
  static std::vector<std::string> Draw(std::vector<Shared<const ShopInfoData>>& rows) {
    return Events()->GetActivityPopGift(Events()->CreateActivityMiscData(Id))->SelectPopGiftData(rows);
  }
};

TEST_F(ParcelsTest, TwoParcelsAreDrawnAndSoldSeparately) {
  auto rows = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoDatas();
  const auto drawn = Draw(rows);
  ASSERT_EQ(drawn.size(), 2u);
  EXPECT_EQ(rows.size(), 3u);

  // The start scene of this event is still due, because another event's start scene was played first.
  Events()->GetActivity(Id)->StartSceneState = EGreeting::DueFirst;
  Parcels()->BuyGift(drawn[0]);
  KillAndStart();
  EXPECT_FALSE(Events()->GetActivity(Id)->IsStartSceneDue())
      << "the event invites the player although a parcel is already sold";
  EXPECT_TRUE(Parcels()->CanPopGift());
  Parcels()->BuyGift(drawn[1]);
  EXPECT_FALSE(Parcels()->CanPopGift());
  EXPECT_EQ(Parcels()->GetPopGiftData(), drawn);

  Restart(86400);
  EXPECT_FALSE(Parcels()) << "the parcels of the last run are still on sale";
}

TEST_F(ParcelsTest, ParcelDrawReturnsAvailableOffersByPrice) {
  auto rows = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoDatas();
  ActivityGiftData all(Id, 9);
  EXPECT_EQ(all.SelectPopGiftData(rows), (std::vector<std::string>{"two", "three", "nine", "ten", "free"}));
}

}  // namespace
