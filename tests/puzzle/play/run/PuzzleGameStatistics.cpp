#include "puzzle/Level.h"
#include "puzzle/play/run/LevelEvents.h"

namespace {

using PuzzleGameStatisticsTest = LevelTest;

// Two red matches are possible. The second one creates a rocket.
constexpr const char* Reds = R"(
  targets Red 50
  sequence 1: c, p
  sequence 2: p, c
  pieces
    =:1 =:2 =:1 # =:1 =:2 =:1 =:2
    r   r   b   # r   r   y   r
    b   y   r   # y   b   r   g
    y   b   y   # b   y   b   y
)";

TEST_F(PuzzleGameStatisticsTest, MatchCountsOnceAndNewTurnResetsCounter) {
  StartLevel(Reds);
  const auto& counts = PuzzleGameMain::GameStatistics()->GamePuzzleInfo;
  std::vector<int> collects;
  ListenFor<GeneralCollectCountIncreaseEvent>([&](const auto& e) { collects.push_back(e.currentCollectCount); });

  StartSwap({3, 2}, {3, 3});
  Await([&] { return counts.EliminatedNodeAndObstacleInCheckTurn == 3; });
  EXPECT_EQ(counts.NormalPopGroupCount, 1);
  WaitUntilIdle();
  Swap({7, 2}, {7, 3});
  EXPECT_EQ(collects, (std::vector{1, 1}));
  EXPECT_EQ(PuzzleGameMain::GameStatistics()->GameMainInfo.RocketTotalPopCount, 1);
}

TEST_F(PuzzleGameStatisticsTest, MovesAreTimedInWholeSeconds) {
  Open(Reds);
  for (double seconds : {3.9, 12.2}) {
    Frames(1, seconds);
    Game().AddMoveStep(1);
  }
  EXPECT_EQ(PuzzleGameMain::GameStatistics()->GetStepDurationSeries(), "3,12");
  EXPECT_EQ(PuzzleGameMain::GameStatistics()->GetLevelDuration(), 16);
}

}  // namespace
