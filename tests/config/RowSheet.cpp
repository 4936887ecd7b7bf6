#include "config/RowSheet.h"

#include "config/Market.h"
#include "config/Sheets.h"

namespace {

class RowSheetTest : public SheetsTest {
 protected:
  void SetUp() override {
    SheetsTest::SetUp();
    WriteToPackage("Config/Fruit", "Name,Count,Skin\n-,-,-\nFig,1,Green\nPlum,2,Red\nFig,3,Green\n");
  }
};

TEST_F(RowSheetTest, DuplicateKeyReturnsLastRow) {
  FruitSheet sheet;
  sheet.InitDataList();
  EXPECT_EQ(sheet.DataArray.size(), 3u);
  EXPECT_EQ(sheet.GetFruit("Fig")->Count, 3);
  EXPECT_FALSE(sheet.GetFruit("fig"));
  EXPECT_FALSE(TakeLogged("Can NOT Find Value By Key")) << "a missing key was logged";
}

TEST_F(RowSheetTest, GroupsKeepTheOrderOfTheFile) {
  FruitBySkinSheet sheet;
  sheet.InitDataList();
  auto green = sheet.GetFruits(Market::Colour::Green);
  ASSERT_EQ(green->size(), 2u);
  EXPECT_EQ(green->at(0)->Count, 1);
  EXPECT_EQ(green->at(1)->Count, 3);
  EXPECT_FALSE(sheet.GetFruits(Market::Colour::Yellow));
}

TEST_F(RowSheetTest, CustomSheetIndexesRowsByTwoKeys) {
  FruitTreeSheet sheet;
  sheet.InitDataList();
  sheet.Init();
  auto fig = sheet.GetFruit("Fig", 3);
  ASSERT_TRUE(fig) << "a row with two key columns was not found";
  EXPECT_EQ(fig, sheet.Trees.Get(Market::Colour::Green)->at(1));
}

TEST_F(RowSheetTest, IsReadAndIndexedOnce) {
  FruitSheet sheet;
  EXPECT_FALSE(sheet.GetFruit("Fig"));
  EXPECT_TRUE(TakeLogged("Dictionary Is NOT Initialized In Conf FruitSheet"));
  sheet.InitDataList();
  Shared<const Market::Fruit> fig = sheet.GetFruit("Fig");
  WriteToPackage("Config/Fruit", "Name\n-\n");
  sheet.InitDataList();
  EXPECT_EQ(sheet.GetFruit("Fig"), fig);
}

}  // namespace
