#include "engine/script/Scripts.h"
#include "puzzle/Level.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/elements/wind/WindAlongDropPathEffect.h"
#include "puzzle/model/PuzzleAudioLogicHandler.h"

namespace {

class WindAndMusicTest : public LevelTest {
 protected:
  void SetUp() override {
    LevelTest::SetUp();
    RunScript(R"(
      heard = ""
      Override("PoppableInfluenceManager.DoInfluence", function(cell, influence)
        if influence.InfluType == InfluenceType.Wind then heard = heard .. cell.Coord.x .. cell.Coord.y .. " " end
      end)
      Override("PuzzleAudioLogicHandler.SetMusicLevel", function(self, level)
        self._currentLevel, heard = level, heard .. (level == WwiseAudioManager.BgmLevel.High and "high " or "common ")
      end))",
              "test");
  }
  void TearDown() override {
    RunScript(
        "Override('PoppableInfluenceManager.DoInfluence', nil) Override('PuzzleAudioLogicHandler.SetMusicLevel', nil)",
        "test");
    LevelTest::TearDown();
  }
  static std::string Heard() { return RunScript("local all = heard heard = '' return all", "test").Get<std::string>(); }
};

TEST_F(WindAndMusicTest, WindGroupsBlowInOrderAndWaitAtGates) {
  for (int level = 0; level < 2; ++level) {
    StartLevel(R"(
      pieces       ways
        - . . . .  w2   . w1 w1 .
        . . . . .  v>   . g  .  .
        . . . . .  .    . .  g  .
        . . . . .  .    . e1 e2 .)");
    Frames(50);
    EXPECT_EQ(Heard(), "");
    Frames(380);
    EXPECT_EQ(Heard(), "34 44 33 43 42 32 41 31 14 13 12 23 11 22 21 ");
  }
}

TEST_F(WindAndMusicTest, WindlessBoardDoesNotStopWindOnNextBoard) {
  StartLevel(R"(
    targets Red 3
    pieces
      r r b -
      g b r y
    board
    offset 0 -9
    targets Egg 1
    pieces  ways
      - .   w1 .
      . .   .  .)");
  Frames(120);
  Swap({3, 1}, {3, 2});
  Await([] { return Scene().CurrentBoardIndex() == 1; });
  Heard();
  Frames(420);
  EXPECT_EQ(Heard(), "12 11 ");
}

TEST_F(WindAndMusicTest, WindWaveEndsWhenNextBoardStarts) {
  StartLevel(R"(
    targets Red 3
    pieces       ways
      r r b - y  . . . . w1
      g b r y g  . . . . .
    board
    offset 0 -9
    targets Egg 1
    pieces  ways
      - .   w2 .
      . .   .  .)");
  Await([] { return Heard() == "52 "; });
  Swap({3, 1}, {3, 2});
  Await([] { return Scene().CurrentBoardIndex() == 1; });
  Heard();
  Frames(420);
  EXPECT_EQ(Heard(), "12 11 ");
}

TEST_F(WindAndMusicTest, ClearingWindConfigStopsWaveAndRemovesGroups) {
  StartLevel("pieces  ways\n  - .   w1 .\n  . .   .  .");
  Await([] { return Heard() == "12 "; });
  std::swap(Cell(1, 2).EffectState, Cell(2, 2).EffectState);
  WindAlongDropPathEffect::ClearWindConfig();
  Frames(200);
  EXPECT_EQ(Heard(), "22 21 ");
}

TEST_F(WindAndMusicTest, LongCascadeStartsIntenseMusicUntilQuietTurns) {
  StartLevel("pieces\n  - .\n  . .");
  auto& counted = PuzzleGameMain::GameStatistics()->GamePuzzleInfo;
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  Ref<PuzzleAudioLogicHandler> music = PuzzleAudioLogicHandler::Instance();
  for (int matches = 1; matches <= settings.SwtichBGMTriggerCount + 1; ++matches) {
    counted.NormalPopGroupCount = matches;
    music->TriggerHighLevel();
    EXPECT_EQ(Heard(), matches == settings.SwtichBGMTriggerCount ? "high " : "");
  }
  for (auto [items, heard] :
       {std::pair{0, ""}, {settings.KeepBGMItemCount + 1, ""}, {settings.KeepBGMItemCount, "common "}}) {
    counted.CheckTurn = settings.CheckTurn;
    counted.EliminatedItemsInCheckTurn = items;
    music->CheckHighLevelKeep();
    EXPECT_EQ(Heard(), heard);
  }
}

TEST_F(WindAndMusicTest, PlainMatchesAreQuietEnoughToLowerTheMusic) {
  OpenWithoutRefill("moves 9\npieces\n  r r b r g g y g -\n  g g y g r r b r N");
  SkipOpening();
  PuzzleGameMain::GameStatistics()->GamePuzzleInfo.NormalPopGroupCount = 99;
  PuzzleAudioLogicHandler::Instance()->TriggerHighLevel();
  for (int y : {2, 1})
    for (int x : {3, 7}) Swap({x, y}, {x + 1, y});
  EXPECT_EQ(MovesLeft(), 5);
  EXPECT_EQ(Heard(), "high common ");
}

}  // namespace
