#include "content/GameVersion.h"

#include "content/HotUpdateConstant.h"
#include "content/Updates.h"
#include "engine/Engine.h"
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/script/Scripts.h"

namespace {

class GameVersionTest : public EngineTest {};

TEST_F(GameVersionTest, FirstVersionInTextIsParsed) {
  for (auto [text, version] : std::initializer_list<std::pair<const char*, GameVersion>>{
           {"1.2.3", {1, 2, 3}},
           {"01.02.03", {1, 2, 3}},
           {"v1.2.3-beta", {1, 2, 3}},
           {"1-2-3.4", {1, 2, 3}},
           {"1.23", {1, 23, 0}},
           {"1234", {12, 4, 0}},
           {"12345", {1, 3, 5}},
           {"none", {}},
           {"", {}},
           {"99999999999.2.3", {0, 2, 3}},
       })
    EXPECT_EQ(GameVersion::Parse(text).ToString(), version.ToString()) << text;
}

TEST_F(GameVersionTest, NewerOfBuildAndUpdateVersionIsUsed) {
  Device::SetProduct("Tessel", "com.tessel.game", "1.4.0");
  EXPECT_EQ(GameVersion::InitFromUserData(), GameVersion(1, 4, 0));
  for (auto [recorded, inForce] : std::initializer_list<std::pair<GameVersion, GameVersion>>{
           {{1, 4, 2}, {1, 4, 2}}, {{1, 3, 99}, {1, 4, 0}}, {{1, 10, 0}, {1, 10, 0}}, {{0, 9, 9}, {1, 4, 0}}}) {
    InstallUpdate(recorded, {1, 4, 0});
    recorded.Save();
    EXPECT_EQ(Files::ReadText(folder + "/data/TESSEL_VERSION"), recorded.ToString());
    EXPECT_EQ(GameVersion::InitFromUserData(), inForce) << recorded.ToString();
  }
  GameVersion(1, 10, 0).Save();
  Files::WriteText(HotUpdateConstant::VERSION_FILE_PATH(), "torn");
  EXPECT_EQ(GameVersion::InitFromUserData(), GameVersion(1, 4, 0));
  EXPECT_EQ(GameVersion::InitFromUserData().GetPatchFolder(), folder + "/data/1.4.0");
}

TEST_F(GameVersionTest, ScriptsCompareVersionsWithNil) {
  RunScript(R"(
    local version = GameVersion(1, 2, 3)
    assert(GameVersion.IsEqual(version, GameVersion.Parse("1.2.3")) and GameVersion.IsEqual(nil, nil))
    assert(GameVersion.IsNotEqual(version, nil) and not GameVersion.IsEqual(nil, GameVersion(0, 0, 0))))",
            "versions");
}

}  // namespace
