#include "config/ConfManager.h"

#include "config/Market.h"
#include "config/Sheets.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/RandomLevelInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/Patience.h"
#include "engine/files/Ciphers.h"
#include "engine/script/Scripts.h"

namespace {

constexpr const char* Garden = "Configure/JsonEncrypt/Garden";

class ConfManagerTest : public SheetsTest {
 protected:
  void WriteLifeMax(const std::string& value) {
    WriteToPackage(KeyValueInfoSheet::CONFIG_PATH, "Key,ValueStr\n-,-\nLifeMax," + value + "\n");
  }
  void Preload() { FramesUntil(Application::Routines().Start(Conf().PreloadConfig())); }
  ConfManager& Conf() { return *ConfManager::Instance(); }
};

TEST_F(ConfManagerTest, SheetIsCachedUntilRemoved) {
  WriteLifeMax("5");
  auto sheet = Conf().LoadKeyValueInfoSheet();
  WriteLifeMax("6");
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet(), sheet);
  EXPECT_EQ(Conf().LoadCSVSheet<KeyValueInfoSheet>(), sheet);
  EXPECT_FALSE(Conf().LoadCSVSheet<FruitSheet>("KeyValueInfo")) << "the sheet was returned as another class";

  Conf().RemoveCSVSheet("KeyValueInfo");
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet()->GetInt("LifeMax"), 6);
  EXPECT_EQ(sheet->GetInt("LifeMax"), 5) << "a sheet in use was changed by unloading";
}

TEST_F(ConfManagerTest, PreloadRunsInBackgroundAndRefreshesCache) {
  WriteLifeMax("5");
  auto before = Conf().LoadKeyValueInfoSheet();
  WriteLifeMax("6");
  Running preload = Application::Routines().Start(Conf().PreloadConfig());
  auto meanwhile = Conf().LoadKeyValueInfoSheet();
  EXPECT_NE(meanwhile, before) << "the sheet still comes from the cache";
  EXPECT_FALSE(preload.Done());
  FramesUntil(preload);
  auto preloaded = Conf().LoadKeyValueInfoSheet();
  EXPECT_NE(preloaded, meanwhile) << "the preloaded sheet was not used";
  EXPECT_EQ(preloaded->GetInt("LifeMax"), 6);
}

TEST_F(ConfManagerTest, AFileThatIsReplacedDuringThePreloadIsReadAgain) {
  WriteLifeMax("5");
  Running preload = Application::Routines().Start(Conf().PreloadConfig());
  Frames();
  WriteLifeMax("6");
  Conf().RemoveCSVSheet("KeyValueInfo");
  FramesUntil(preload);
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet()->GetInt("LifeMax"), 6);
}

TEST_F(ConfManagerTest, RawPreloadReadsFilesInFirstStep) {
  WriteLifeMax("5");
  Running preload = Application::Routines().Start(Conf().PreloadConfigInRaw());
  WriteLifeMax("6");
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet()->GetInt("LifeMax"), 5);
  FramesUntil(preload);
}

TEST_F(ConfManagerTest, DamagedSheetDoesNotBlockPreload) {
  WriteBytesToPackage(KeyValueInfoSheet::CONFIG_PATH, Bytes(13));
  WriteToPackage("Config/Text/TextOpeningInfo", "TextId\n-\nhello\n");
  Preload();
  EXPECT_TRUE(TakeLogged("KeyValueInfo cannot be read: "));
  EXPECT_THROW(Conf().LoadKeyValueInfoSheet(), CipherError);
  WriteLifeMax("5");
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet()->GetInt("LifeMax"), 5) << "a failed load was not tried again";
}

TEST_F(ConfManagerTest, TemporarilyUnreadableSheetIsRetried) {
  WriteToPackage(RandomLevelInfoSheet::CONFIG_PATH, "LevelGroup,LevelID\n-,-\nBeach,1\n");
  const std::string file = folder + "/package/resources/" + RandomLevelInfoSheet::CONFIG_PATH + ".bytes";
  std::filesystem::rename(file, file + "~");
  Preload();
  std::filesystem::rename(file + "~", file);
  EXPECT_EQ(Conf().LoadRandomLevelInfoSheet()->DataArray.size(), 1u);
}

TEST_F(ConfManagerTest, ASheetThatFailsOnAWorkerIsBuiltOnTheMainThread) {
  WriteToPackage("Config/Fruit", "Name\n-\nFig\n");
  auto sheet = Conf().LoadSheetAsync<ShyFruitSheet>();
  FramesUntil(sheet);
  EXPECT_TRUE(sheet.Get()->GetFruit("Fig"));
  EXPECT_EQ(Conf().LoadCSVSheet<ShyFruitSheet>(), sheet.Get());
  EXPECT_TRUE(TakeLogged("LoadCSVSheetInSOAsync Gen Dictionary Exception with:too many eyes"));
  EXPECT_TRUE(TakeLogged("LoadSheetAsync load ShyFruit Fallback"));
}

TEST_F(ConfManagerTest, ScriptsReadRowsAndOverrideLookups) {
  WriteLifeMax("5");
  WriteToPackage(RandomLevelInfoSheet::CONFIG_PATH, "LevelGroup,LevelID\n-,-\nBeach,1\nBeach,2\n");
  RunScript(R"(
    local settings = ConfManager.Instance:LoadKeyValueInfoSheet()
    assert(settings:GetInt("LifeMax") == 5 and settings.DataDict.LifeMax.ValueStr == "5")
    local beach = ConfManager.Instance:LoadRandomLevelInfoSheet():GetRandomLevelInfoDataList("Beach")
    for i, level in ipairs(beach) do assert(level.LevelID == i) end
    assert(#beach == 2 and #settings.DataArray == 1)

    local original
    original = Override("KeyValueInfoSheet.GetKeyValueInfoData", function(sheet, key)
      local row = KeyValueInfoData()
      row.ValueStr = original(sheet, key).ValueStr .. "0"
      return row
    end))",
            "sheets");
  EXPECT_EQ(Conf().LoadKeyValueInfoSheet()->GetInt("LifeMax"), 50);
  RunScript("Override('KeyValueInfoSheet.GetKeyValueInfoData', nil)", "sheets");
}

TEST_F(ConfManagerTest, JsonSheetIsLoadedAndCached) {
  EXPECT_THROW(Conf().LoadSheet<GardenSheet>("Garden"), std::runtime_error);
  WriteToPackage(Garden, R"({ "Beds": ["roses"] })");
  auto garden = Conf().LoadSheet<GardenSheet>("Garden");
  EXPECT_EQ(garden->Beds, std::vector<std::string>{"roses"});
  EXPECT_EQ(Conf().LoadSheet<GardenSheet>("Garden"), garden);
  EXPECT_THROW(Conf().ParseJsonToSheet<GardenSheet>("Garden", "{}"), std::invalid_argument);
}

TEST_F(ConfManagerTest, EachJsonLoadCallbackIsCalledOnce) {
  WriteToPackage(Garden, R"({ "Beds": ["roses"] })");
  WriteToPackage("Configure/JsonEncrypt/Weeds", R"({ "Beds": 3 })");
  std::vector<Shared<GardenSheet>> answers;
  for (const char* path : {"Weeds", "Missing", "Garden", "Garden"})
    Conf().LoadSheetAsync<GardenSheet>(path, [&](Shared<GardenSheet> sheet) { answers.push_back(sheet); });
  ASSERT_TRUE(StepUntil([&] { return answers.size() == 4; }, [this] { Frames(); }));
  // A worker thread logs this error, so wait for it.
  EXPECT_TRUE(StepUntil([this] { return TakeLogged("a list is expected here"); }, [this] { Frames(); }));
  std::erase(answers, nullptr);
  ASSERT_EQ(answers.size(), 2u);
  EXPECT_EQ(answers[0], answers[1]) << "the sheet was read twice";
  EXPECT_EQ(Conf().LoadSheet<GardenSheet>("Garden"), answers[0]);
}

TEST_F(ConfManagerTest, JsonRemovedDuringLoadIsReadAgain) {
  WriteToPackage(Garden, R"({ "Beds": ["roses"] })");
  RunScript(
      R"(ConfManager.Instance:LoadSheetAsync(GardenSheet, "Garden", function(sheet) firstBed = sheet.Beds[1] end))",
      "sheets");
  WriteToPackage(Garden, R"({ "Beds": ["tulips"] })");
  GameAssetManager::Instance()->RemoveCache(std::string("Assets/AssetConstruct/Resources/") + Garden);
  Conf().RemoveCSVSheet("Garden");
  ASSERT_TRUE(StepUntil([] { return !ScriptGlobal<std::string>("firstBed").empty(); }, [this] { Frames(); }));
  EXPECT_EQ(ScriptGlobal<std::string>("firstBed"), "tulips");
}

}  // namespace
