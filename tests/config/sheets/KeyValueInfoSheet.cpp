#include "config/sheets/KeyValueInfoSheet.h"

#include "config/Sheets.h"

namespace {

class KeyValueInfoSheetTest : public SheetsTest {
 protected:
  KeyValueInfoSheet Read(const std::string& rows) {
    WriteToPackage(KeyValueInfoSheet::CONFIG_PATH, "Key,ValueStr\n-,-\n" + rows);
    KeyValueInfoSheet sheet;
    sheet.InitDataList();
    return sheet;
  }
};

TEST_F(KeyValueInfoSheetTest, ValuesAreConvertedToRequestedType) {
  KeyValueInfoSheet sheet = Read("Blanks,\" 12 \"\nSmall,12.5\nBig,1e3\nYes,TRUE\nEmpty,\n");
  EXPECT_EQ(sheet.GetInt("Blanks"), 12);
  EXPECT_EQ(sheet.GetFloat("Big"), 1000);
  EXPECT_EQ(sheet.GetBool("Yes"), true);
  EXPECT_EQ(sheet.GetString("Empty"), "") << "an empty value was treated as missing";

  EXPECT_EQ(sheet.GetInt("Small"), std::nullopt);
  EXPECT_TRUE(TakeLogged("GetInt Error"));
  EXPECT_EQ(sheet.GetFloat("Yes"), std::nullopt);
  EXPECT_TRUE(TakeLogged("GetFloat Error"));
  EXPECT_EQ(sheet.GetBool("Empty"), std::nullopt);
  EXPECT_TRUE(TakeLogged("GetBool Error"));

  EXPECT_EQ(sheet.GetString("Missing"), std::nullopt);
  EXPECT_EQ(sheet.GetInt("Missing"), std::nullopt);
  EXPECT_FALSE(TakeLogged("Missing"));
}

TEST_F(KeyValueInfoSheetTest, MissingRequiredValuesFallBackToDefaults) {
  KeyValueInfoSheet sheet = Read("LifeMax,7\nInitialLife,many\n");
  EXPECT_EQ(sheet.GetIntOrDefault("LifeMax"), 7);
  EXPECT_EQ(sheet.GetIntOrDefault("InitialLife"), 5);
  EXPECT_EQ(sheet.GetFloatOrDefault("KillGameTimeLimit"), 14400);

  EXPECT_EQ(sheet.GetIntOrDefault("LiveMax"), 0);
  EXPECT_TRUE(TakeLogged("LiveMax has neither"));

  sheet.LogInvalidRequiredSettings();
  for (const char* key : {"InitialLife", "KillGameTimeLimit"})
    EXPECT_TRUE(TakeLogged(std::string(key) + " has no value")) << key;
  EXPECT_FALSE(TakeLogged("LifeMax"));
}

}  // namespace
