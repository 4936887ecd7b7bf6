#include "app/Game.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace {

struct GameTest : testing::Test {
  std::string folder = mkdtemp((testing::TempDir() + "game-XXXXXX").data());
  ~GameTest() override { std::filesystem::remove_all(folder); }
};

TEST_F(GameTest, GameExitsWithScriptResult) {
  struct Case {
    const char* script;
    int code;
    const char* printed;
    const char* told;  // this text must be a part of the error output
  };
  for (auto [script, code, printed, told] :
       {Case{"local before = Clock.Frame() coroutine.yield() print(Clock.Frame() - before)", 0, "1\n", ""},
        Case{"coroutine.yield() local function f() error('torn') end f()", 1, "", "in local 'f'"},
        Case{"print(#arg, arg[2])", 0, "2\t--two\n", ""},
        Case{"Screenshot.Take(arg[0] .. '.png', function() error('torn') end) coroutine.yield()", 1, "",
             "Errors: 1. The last: "},
        Case{"Log.Switch(false) Log.Error('torn')", 1, "", "error: torn"},
        Case{"ExpectError('torn') Screenshot.Take(arg[0] .. '.png', function() error('torn') end) coroutine.yield()", 0,
             "", ""},
        Case{"ExpectError('torn')", 1, "", "did not occur: torn"},
        Case{"ExpectError('later') Log.Error('worn')", 1, "", "Errors: 1. The last: worn"},
        Case{"Log.Error('lost') Log.Error('worn')", 1, "", "Errors: 2. The last: worn"},
        Case{"ExpectError('lost') AllowErrors('worn') for _, text in ipairs({ 'worn', 'lost', 'worn' }) do "
             "Log.Error(text) end",
             0, "", ""},
        Case{"print(", 1, "", "unexpected symbol"},
        Case{"Application.Quit(5) while true do coroutine.yield() end", 5, "", ""},
        Case{"Application.Quit(0) while true do coroutine.yield() end", 1, "", "has quit before the end of the run"},
        Case{"while true do coroutine.yield() end", 1, "", "has not ended after 20 frames"}}) {
    ASSERT_TRUE(Files::WriteText(folder + "/try.lua", script));
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    int result = Game({.offscreen = true,
                       .noDraw = true,
                       .run = folder + "/try.lua",
                       .words = {"one", "--two"},
                       .frames = 20,
                       .data = folder + "/data"})
                     .Run();
    EXPECT_EQ(testing::internal::GetCapturedStdout(), printed) << script;
    std::string errors = testing::internal::GetCapturedStderr();
    EXPECT_NE(errors.find(told), std::string::npos) << script << errors;
    EXPECT_EQ(result, code) << script;
  }
  EXPECT_EQ(Game({.offscreen = true, .run = folder + "/try.lua", .frames = 1, .data = folder}).Run(), 1)
      << "a script that has not finished counts as passed";
}

TEST_F(GameTest, FolderLockedByOtherGameStaysUntouched) {
  DataFolderLock other(folder);
  EXPECT_THROW(Game({.offscreen = true, .data = folder}), AlreadyRunning);
  EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(GameTest, FixedClockIsRepeatableAndContinuesAfterRestart) {
  ASSERT_TRUE(Files::WriteText(folder + "/try.lua", R"(
    print(Clock.UtcTicks(), Clock.BootSeconds(), Random.Int(0, 1000000))
    for _ = 1, 60 * 61 do coroutine.yield() end
    print(Clock.UtcTicks()))"));
  auto play = [&](const std::string& data) {
    testing::internal::CaptureStdout();
    Options options{.offscreen = true, .noDraw = true, .run = folder + "/try.lua", .data = folder + data};
    options.clock = 1'790'000'000;
    EXPECT_EQ(Game(options).Run(), 0);
    std::istringstream printed(testing::internal::GetCapturedStdout());
    return std::vector<int64_t>(std::istream_iterator<int64_t>(printed), {});
  };
  const auto first = play("/one"), second = play("/one");
  ASSERT_EQ(first.size(), 4);
  EXPECT_EQ(first, play("/other"));
  EXPECT_GT(second.front(), first.back()) << "the player's clock went back";
  EXPECT_LT(second.front(), first.back() + 61 * Clock::TicksPerSecond);
  EXPECT_EQ(second[1] - first[1], (second[0] - first[0]) / Clock::TicksPerSecond)
      << "the time since the device was switched on does not match the clock";
  ASSERT_TRUE(Files::WriteText(folder + "/one/clock", "9223372036854775807"));
  EXPECT_EQ(first, play("/one")) << "a damaged clock file was accepted";
}

TEST_F(GameTest, SlowFramesStillVaryRandomSeed) {
  ASSERT_TRUE(Files::WriteText(folder + "/try.lua", R"(
    local seen, count = {}, 0
    for _ = 1, 100 do
      coroutine.yield()
      local seed = Clock.MillisecondOfSecond()
      if not seen[seed] then seen[seed], count = true, count + 1 end
    end
    print(count))"));
  testing::internal::CaptureStdout();
  EXPECT_EQ(Game({.offscreen = true, .noDraw = true, .run = folder + "/try.lua", .frame = 100, .data = folder}).Run(),
            0);
  EXPECT_GT(std::stoi(testing::internal::GetCapturedStdout()), 90);
}

/// Tests with a package of their own, which is empty at first.
struct PackageTest : GameTest {
  std::string before = Paths::PackageFolder(), package = folder + "/package";
  PackageTest() { Paths::Set("", package); }
  ~PackageTest() override { Paths::Set("", before); }
  void WriteToPackage(const std::string& file, const std::string& text) {
    Paths::Set("", before);  // Files can't write into the current package, so another one is set during this call
    ASSERT_TRUE(Files::WriteText(package + "/" + file, text));
    Paths::Set("", package);
  }
};

TEST_F(PackageTest, EndsWhenTheFirstSceneIsBroken) {
  WriteToPackage("scenes.txt", "Missing\n");
  testing::internal::CaptureStderr();
  EXPECT_EQ(Game({.offscreen = true, .run = "any.lua", .frames = 100, .data = folder + "/data"}).Run(), 1);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("first scene cannot be loaded"), std::string::npos);
}

TEST_F(PackageTest, GameWithoutScriptRunsAndSavesScreenshot) {
  std::string picture = folder + "/shots/last.png";
  const Options options{.offscreen = true, .frames = 3, .shot = picture, .data = folder};
  EXPECT_THROW(Game{options}, std::runtime_error) << "a game without content shows a black window";
  WriteToPackage("scenes.txt", "Empty\n");
  WriteToPackage("resources/Scenes/Empty.scene", R"({ "objects": [] })");
  EXPECT_EQ(Game(options).Run(), 0);
  EXPECT_GT(Files::Size(picture), 0);
}

}  // namespace
