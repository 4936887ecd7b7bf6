#include "app/Options.h"

#include <gtest/gtest.h>

namespace {

TEST(Options, AllOptionsAreParsed) {
  const char* words[] = {"--offscreen", "--run",  "a.lua", "--frames",  "12",      "--shot",
                         "b.png",       "--data", "c",     "--offline", "--frame", "100"};
  Options options = Options::Read(words);
  EXPECT_TRUE(options.offscreen && options.offline && !options.help);
  EXPECT_EQ(options.frames, 12);
  EXPECT_EQ(options.frame, 100);
  EXPECT_EQ(options.run + options.shot + options.data, "a.luab.pngc");
}

TEST(Options, DeveloperOptionsAreRefusedForPlayers) {
  const char* words[] = {"--data", "c", "--width", "800"};
  EXPECT_EQ(Options::Read(words, false).width, 800);
  for (const char* word : {"--run", "--server", "--device-id", "--clock", "--trace", "--offscreen", "--"}) {
    const char* steering[] = {word, "1"};
    EXPECT_THROW(Options::Read(steering, false), std::invalid_argument) << word;
  }
}

TEST(Options, InvalidOptionsAreReportedWithReason) {
  using Words = std::vector<const char*>;
  for (auto [words, reason] : {std::pair{Words{"--offscren"}, "unknown option --offscren"},
                               {Words{"--shot"}, "--shot needs a value"},
                               {Words{"--frames", "12x"}, "--frames needs a number above 0"}}) {
    try {
      Options::Read(words);
      ADD_FAILURE() << words[0];
    } catch (const std::invalid_argument& refusal) {
      EXPECT_STREQ(refusal.what(), reason);
    }
  }
}

}  // namespace
