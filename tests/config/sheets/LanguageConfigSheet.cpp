#include "config/sheets/LanguageConfigSheet.h"

#include "config/Sheets.h"

namespace {

struct LanguageConfigSheetTest : SheetsTest {};

TEST_F(LanguageConfigSheetTest, DuplicateLanguageUsesFirstRow) {
  WriteToPackage(LanguageConfigSheet::CONFIG_PATH,
                 "LanguageId,TextAsset,LineSpacing\n-,-,-\nEN,One,5\nFA,Two,-2.5\nFA,Three,9\n");
  LanguageConfigSheet sheet;
  sheet.InitDataList();
  EXPECT_EQ(sheet.GetLanguageAssetsPath(LanguageCode::FA), "Two");
  EXPECT_EQ(sheet.GetLanguageLineSpacing(LanguageCode::FA), -2.5f);
  EXPECT_EQ(sheet.GetLanguageAssetsPath(LanguageCode::DE), std::nullopt);
  EXPECT_EQ(sheet.GetLanguageLineSpacing(LanguageCode::DE), 0);
  EXPECT_EQ(sheet.GetLanguageConfigData("FA")->TextAsset, "Three") << "an earlier row with the same key was used";
}

}  // namespace
