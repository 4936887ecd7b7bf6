#include "puzzle/elements/TargetToNodeTypeConfiguration.h"

#include "config/Sheets.h"

namespace {

using Targets = TargetToNodeTypeConfiguration;

struct TargetToNodeTypeConfigurationTest : SheetsTest {};

TEST_F(TargetToNodeTypeConfigurationTest, TargetTableMapsTargetsToPieces) {
  WriteToPackage(
      "Config/Puzzle/TargetToNodeTypeConfig",
      "GameTargetType,NodeType,NodeValue,PicName\n-,-,-,-\nblue,Normal,Blue,Sky\nCake,lockednone,,Cake\nCake,Nut,Red,"
      "Nut\n");
  EXPECT_EQ(Targets::TargetToNodeValue(GameTargetType::Blue), NodeValue::Blue);
  EXPECT_EQ(Targets::TargetToPicName(GameTargetType::Blue), "Sky");
  EXPECT_EQ(Targets::TargetToNodeType(GameTargetType::Cake), NodeType::LockedNone);
  EXPECT_EQ(Targets::TargetToNodeValue(GameTargetType::Cake), NodeValue::Cyan)
      << "an empty cell was not read as the first value";
  EXPECT_TRUE(TakeLogged("A second row of the target Cake"));

  EXPECT_EQ(Targets::TargetToNodeType(GameTargetType::Nut), NodeType::None);
  EXPECT_EQ(Targets::TargetToPicName(GameTargetType::Nut), "");
}

}  // namespace
