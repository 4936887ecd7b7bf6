#include "config/sheets/Samples.h"
#include "config/sheets/items/BonusGroupInfoSheet.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/player/BlackListConfig.h"
#include "config/sheets/player/BlackListSheet.h"
#include "config/sheets/player/PlayerNickNameConfig.h"
#include "framework/random/TesselRandom.h"

namespace {

using MarlowFramework::TesselRandom;

struct ItemSheets : SampleSheets {
  Shared<const BonusItemInfoSheet> Bonuses() {
    LoadSheetWith<ItemBaseInfoSheet>("ItemId,Priority", "20001,9\n10001,-1\n30001,5");
    return LoadSheetWith<BonusItemInfoSheet>("BonusId,ItemId,Quantity",
                                             "1,10001,2\n1,777,1\n2,30001,1\n1,20001,30\n1,30001,1");
  }
  static std::string Lines(const TamberUtils::Rows<BonusItemInfoData>& lines) {
    return JoinColumn(lines, [](const auto& line) { return Format("{0}x{1}", line.ItemId, line.Quantity); });
  }
};

TEST_F(ItemSheets, CoinsAreAddedOnlyToBonusWithoutGold) {
  auto bonuses = Bonuses();
  EXPECT_EQ(Lines(bonuses->GetBonusItemInfoDataListWithCoin(1, 50)), "10001x2 777x1 20001x30 30001x1");
  EXPECT_EQ(Lines(bonuses->GetBonusItemInfoDataListWithCoin(2, 50)), "30001x1 20001x50");
  EXPECT_EQ(Lines(bonuses->GetBonusItemInfoDataListWithCoin(0, 50)), "20001x50");
  EXPECT_EQ(bonuses->GetGoldCountByBonusID(1), 30);
  EXPECT_EQ(bonuses->GetGoldCountByBonusID(2), 0);
  for (int index : {-1, 1}) EXPECT_FALSE(bonuses->GetBonusItemInfoData(2, index));
}

TEST_F(ItemSheets, SortingChangesStoredListAndAcceptsUnknownItems) {
  auto bonuses = Bonuses();
  EXPECT_FALSE(bonuses->GetSortBonusItemInfoDataList(3));
  bonuses->GetSortBonusItemInfoDataList(1);
  EXPECT_EQ(Lines(*bonuses->GetBonusItemInfoDataList(1)), "20001x30 30001x1 777x1 10001x2");
}

TEST_F(ItemSheets, BonusGroupReturnsFirstEntryCoveringRoll) {
  auto groups = LoadSheetWith<BonusGroupInfoSheet>("BonusGroup,BonusItemArr", R"(ads,"5|6,x|7,30|8,30")");
  EXPECT_FALSE(groups->GetRandomBonusID("gifts"));
  for (uint32_t seed = 1; seed < 1000; ++seed) {
    TesselRandom::InitState(seed, seed);
    const int roll = TesselRandom::Range(0, 100);
    TesselRandom::InitState(seed, seed);
    ASSERT_EQ(groups->GetRandomBonusID("ads"), roll <= 30 ? "7" : roll <= 60 ? "8" : "") << roll;
  }
}

TEST_F(ItemSheets, RandomNicknamesAndBlacklistReadTheirSheets) {
  EXPECT_EQ(PlayerNickNameConfig::GetRandomName(), "");
  EXPECT_TRUE(TakeLogged("no nickname"));
  LoadSheetWith<PlayerNickNameSheet>("ID,EN", "1,Setareh");
  EXPECT_EQ(PlayerNickNameConfig::GetRandomName(), "Setareh");
  LoadSheetWith<PlayerNickNameSheet>("ID,EN,FA", "1,Star,ستاره");
  EXPECT_EQ(PlayerNickNameConfig::GetRandomName(), "ستاره");

  LoadSheetWith<BlackListSheet>("Name", "admin\nRoot");
  EXPECT_TRUE(BlackListConfig::IsInBlackList("ADMIN"));
  EXPECT_FALSE(BlackListConfig::IsInBlackList("Root"));
}

}  // namespace
