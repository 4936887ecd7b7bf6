#include "config/sheets/MatchDifficultControlSheet.h"

#include "config/Sheets.h"

namespace {

struct MatchDifficultControlSheetTest : SheetsTest {};

TEST_F(MatchDifficultControlSheetTest, UnlistedFailCountUsesRowWithMostFailures) {
  WriteToPackage(MatchDifficultControlSheet::CONFIG_PATH,
                 "Id,PlayType,FailTime,Probs\n-,-,-,-\n1,1,0,\n2,1,5,\"20,10\"\n3,1,2,30\n4,1,5,40\n5,2,9,50\n");
  MatchDifficultControlSheet sheet;
  sheet.InitDataList();
  auto rowFor = [&](int type, int failures) {
    auto row = sheet.GetDifficultControlConfig(type, failures);
    return row ? row->Id : 0;
  };
  EXPECT_EQ(rowFor(1, 2), 3);
  EXPECT_EQ(rowFor(1, 3), 2) << "the second of two matching rows was used";
  EXPECT_EQ(rowFor(1, 5), 4) << "the first of two matching rows was used";
  EXPECT_EQ(rowFor(7, 0), 0);
  EXPECT_EQ(sheet.GetMatchDifficultControlData(1, 3), nullptr);
  EXPECT_EQ(sheet.GetMatchDifficultControlData(1, 0)->Probs, std::nullopt);
}

}  // namespace
