#include "player/OlderNotes.h"

#include "player/Player.h"
#include "player/StoredValue.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"

namespace {

using TamberUtils::StoredValue;
using Ids = std::vector<std::string>;

struct OlderNotesTest : PlayerTest {};

TEST_F(OlderNotesTest, WhatTheDeviceHasNotedBelongsToWhoPlaysHere) {
  const std::string player = Info().UDID(), account = "shirin";
  Info().LoginId = "fb_shirin";
  Player()->SaveData();
  StoredValue<int>{"KEPT_MOVES"}.Save(3);
  StoredValue<Ids>{"FB_OPEN_LIVES"}.Save({"a life"});
  StoredValue<std::string>{"DAILY_REWARD_OFFERED"}.Save(player + " 86400");
  Player()->LocalUserData.SetIsClickDoubleReward(true);
  for (int start = 0; start < 2; ++start) {
    Restart();
    PuzzleBoostManager::RecallMoves();
    EXPECT_EQ(PuzzleBoostManager::sPlusMoveStep, 3);
    EXPECT_EQ((StoredValue<Ids>{"FB_OPEN_LIVES", {}, &account}.Read()), Ids{"a life"});
    EXPECT_EQ((StoredValue<int>{"DAILY_REWARD_DOUBLED", 0, &player}.Read()), 86400);
    Player()->LocalUserData.SetIsClickDoubleReward(false);
  }
}

}  // namespace
