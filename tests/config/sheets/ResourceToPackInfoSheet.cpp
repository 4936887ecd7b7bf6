#include "config/sheets/ResourceToPackInfoSheet.h"

#include "config/ConfManager.h"
#include "config/Sheets.h"

namespace {

struct ResourceToPackInfoSheetTest : SheetsTest {};

TEST_F(ResourceToPackInfoSheetTest, ResourcePathFindsItsPackAndBundle) {
  WriteToPackage("Configure/JsonEncrypt/ResourceToPackInfo", R"({ "DataArray": [
    { "ResourcePath": "Events/Beach", "AbPath": "beach", "PackName": "Summer", "AbDependence": ["sand", "sea"],
      "AssetPath": "Events/Beach.prefab", "IsWwiseAudio": false },
    { "ResourcePath": "pck_Waves", "AbPath": "Waves", "PackName": "Summer", "IsWwiseAudio": true } ] })");
  auto sheet = ConfManager::Instance()->LoadResourceToPackInfoSheet();
  auto beach = sheet->GetResourceToPackInfoData("Events/Beach");
  ASSERT_TRUE(beach);
  EXPECT_EQ(beach->PackName + "/" + beach->AbPath + "/" + beach->AssetPath, "Summer/beach/Events/Beach.prefab");
  EXPECT_EQ(beach->AbDependence, (std::vector<std::string>{"sand", "sea"}));
  EXPECT_TRUE(sheet->GetResourceToPackInfoData("pck_Waves")->IsWwiseAudio);
  EXPECT_FALSE(sheet->GetResourceToPackInfoData("Events/Lake"));
}

}  // namespace
