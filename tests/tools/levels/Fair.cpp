#include <filesystem>

#include "engine/files/Quoted.h"
#include "engine/files/Scratch.h"

namespace {

namespace fs = std::filesystem;

/// A game in which nobody wins level 26, everybody wins the first nine, level 31 and one by the sea, and three of four
/// plays win the others.
constexpr const char* Game = R"(#!/bin/sh
for word; do case $word in levels=*) level=${word#*=};; seeds=*) seeds=${word#*=};; esac; done
echo played $level >>"$(dirname "$0")/played"
for seed in $(echo $seeds | tr , ' '); do
  result=won
  case $level in 26) result=lost;; [1-9]|31|Seaside3) ;; *) [ $((seed % 4)) = 0 ] && result=lost;; esac
  echo "$result with 3 of 20 moves left, 900 steps, 40 matches, targets left "
done
)";

struct FairLevels : Scratch {};

TEST_F(FairLevels, AreNeitherLostNorWonByAll) {
  const fs::path build = fs::read_symlink("/proc/self/exe").parent_path();
  const std::string game = Folder + "/game", told = Folder + "/told";
  ASSERT_TRUE(Files::WriteText(game, Game));
  fs::permissions(game, fs::perms::owner_all);
  fs::create_symlink(build / "baked", Folder + "/baked");
  const std::string judge = "XDG_CACHE_HOME=" + Quoted(Folder) + " " + Quoted(build / "../../tools/levels/fair") + " " +
                            Quoted(game) + " 2>" + Quoted(told);
  EXPECT_NE(std::system(judge.c_str()), 0);
  const std::string said = Files::ReadText(told).value();
  EXPECT_EQ(std::ranges::count(said, '\n'), 3) << said;
  for (const char* fault : {"Level26.level:1: the agent's hasty player wins 0 of 40 plays, which is far too rarely",
                            "Level31.level:1: the agent's hasty player wins 80 of 80 plays, which is always",
                            "Seaside3.level:1: the agent's weak player wins 80 of 80 plays"})
    EXPECT_NE(said.find(fault), said.npos) << said;

  fs::remove(Folder + "/played");
  EXPECT_NE(std::system(judge.c_str()), 0);
  EXPECT_EQ(Files::ReadText(told), said);
  EXPECT_FALSE(fs::exists(Folder + "/played")) << "what it knows is played again";
}

}  // namespace
