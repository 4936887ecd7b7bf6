#include "PuzzleDumpInfo.pb.h"
#include "puzzle/Level.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"
#include "puzzle/play/records/ReloadGameCommand.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/turn/PuzzleSceneFSM.h"
#include "puzzle/view/board/GamePuzzleScene.h"

namespace {

using Turn = PuzzleSceneFSM::StateUniqueId;

class PuzzleSceneInstanceTest : public LevelTest {
 protected:
  static int StepsSinceMusicCheck() { return PuzzleGameMain::GameStatistics()->GamePuzzleInfo.CheckTurn; }
  static void Reload(const Puzzle::PuzzleGameFullInfo& save) {
    MarlowFramework::MarlowEventManager::instance()->Raise(ReloadGameCommand(save));
  }
};

// One match is possible on each side of the board. The pieces that fall in afterwards make no further match.
constexpr const char* TwoMoves = R"(
  sequence 1: c, p
  sequence 2: p, c
  pieces
    =:1 =:2 =:1 #   #   =:1 =:2 =:1
    r   r   b   #   #   g   g   y
    b   y   r   #   #   y   b   g
    y   b   y   #   #   b   y   b
)";

constexpr const char* TwoBoards = R"(
  colours r g b y
  board
  targets Red 3
  pieces
    r r b .
    . . r .
    . . . .
  board
  targets Red 4, Green 40
  pieces
    . . . . .
    . . . . .
    . . . . .
    . . . . .
)";

TEST_F(PuzzleSceneInstanceTest, AMoveIsOneTurnAndEndsInOneIdleEvent) {
  StartLevel(TwoMoves);
  const int& idles = CountEvents<GameIdleEvent>();
  StartSwap({3, 2}, {3, 3});
  Await([] { return Scene().FSM()->IsInState(Turn::Puzzling); });
  EXPECT_TRUE(PuzzleGameMain::CanPlayerClick()) << "the player cannot move during a cascade";
  WaitUntilIdle();
  EXPECT_EQ(StepsSinceMusicCheck(), 1);
  EXPECT_EQ(idles, 1);
}

TEST_F(PuzzleSceneInstanceTest, AMoveDuringACascadeEndsTheRunningTurnAndBeginsItsOwn) {
  StartLevel(TwoMoves);
  StartSwap({3, 2}, {3, 3});
  Await([] { return Scene().FSM()->IsInState(Turn::Puzzling); });
  StartSwap({8, 2}, {8, 3});
  Await([] { return MovesLeft() == 48; });
  EXPECT_TRUE(Scene().FSM()->IsInState(Turn::Expanding));
  EXPECT_EQ(StepsSinceMusicCheck(), 1);
  Await([] { return Scene().FSM()->IsInState(Turn::Puzzling); });
  EXPECT_EQ(Scene().PlayerClicked, PuzzleSceneInstance::PlayerClickType::None);
}

TEST_F(PuzzleSceneInstanceTest, TwoSwapsOnLastMoveLeaveZeroMoves) {
  StartLevel(std::string("  moves 1") + TwoMoves);
  StartSwap({3, 2}, {3, 3});
  StartSwap({8, 2}, {8, 3});
  WaitUntilIdle();
  EXPECT_EQ(MovesLeft(), 0);
}

TEST_F(PuzzleSceneInstanceTest, AutomaticPopsDoNotCountAsTurn) {
  StartLevel(TwoMoves);
  Node(3, 3)->Value = NodeValue::Red;
  Node(3, 3)->CheckPop();
  Await([] { return Scene().FSM()->IsInState(Turn::Puzzling); });
  WaitUntilIdle();
  EXPECT_EQ(StepsSinceMusicCheck(), 0);
}

TEST_F(PuzzleSceneInstanceTest, FinishedBoardLeadsToNextBoardWithSeparateCounts) {
  StartLevel(TwoBoards);
  int toldBoard = -1;
  ListenFor<GameTutorialEvent>([&](const GameTutorialEvent& e) {
    if (auto* change = dynamic_cast<const GameTutorialSwitchBoardEvent*>(&e)) toldBoard = change->BoardID;
  });
  StartSwap({3, 2}, {3, 3});
  Await([] { return Scene().IsBusy(); });
  EXPECT_FALSE(PuzzleGameMain::CanPlayerClick());
  WaitUntilIdle();

  EXPECT_EQ(toldBoard, 1);
  EXPECT_EQ(&Board(), Scene().Boards()[1]);
  EXPECT_EQ(PuzzleGameMain::GameStatistics()->GamePuzzleInfo.StepsPerSubBoard, std::vector{49});
  EXPECT_EQ(Game().GetTargetLeft(), "Red,4;Green,40;") << "pieces of the first board counted for the second";
  EXPECT_TRUE(PlayToEnd());
}

TEST_F(PuzzleSceneInstanceTest, NextRegionOpensWhenPreviousRegionIsFinished) {
  StartLevel(R"(
    colours r g b y
    targets Red 3
    targets Blue 10
    pieces         regions
      r r b . .    1 1 1 1 1
      . . r . .    1 1 1 1 1
      . . . . .    1 1 1 1 1
      . . . . .    2 2 2 2 2
      . . . . .    2 2 2 2 2
      . . . . .    2 2 2 2 2
  )");
  const int& refusals = CountEvents<GameSwitchFailEvent>();
  StartSwap({1, 1}, {2, 1});
  EXPECT_EQ(refusals, 1);
  auto flies = [icon = Vector3()](GameTargetType type) mutable {
    return GameMain::Instance()->GetTargetPosition(type, icon);
  };
  EXPECT_TRUE(flies(GameTargetType::Red));
  EXPECT_FALSE(flies(GameTargetType::Blue)) << "a piece that does not count flies to the targets";

  Swap({3, 5}, {3, 6});
  EXPECT_EQ(Board().CurrentSubRegion(), 1);
  EXPECT_TRUE(flies(GameTargetType::Blue));
  EXPECT_FALSE(Cell(3, 6).IsCurrentBlock());
  EXPECT_TRUE(PlayToEnd());
}

TEST_F(PuzzleSceneInstanceTest, RegionCompletedByFirstFillChangesAfterOpening) {
  StartLevel(R"(
    colours r g b y
    targets FindHidden
    targets Blue 10
    pieces         layers              regions
      g b r y b    .   .   .   . .     1 1 1 1 1
      r r _ b g    ih1 ih1 .   . .     1 1 1 1 1
      . . . . .    .   .   .   . .     2 2 2 2 2
      . . . . .    .   .   .   . .     2 2 2 2 2
  )");
  EXPECT_EQ(Board().CurrentSubRegion(), 1);
  const Vector3 shown = Scene().SceneView()->BoardGroupRoot->LocalPosition();
  EXPECT_EQ(shown.y, -Board().GetCurPosition().y);
}

TEST_F(PuzzleSceneInstanceTest, PlaneCountsForCurrentRegionNotLaterRegion) {
  StartLevel(R"(
    colours r g b y
    targets ItemCross 2
    targets ItemAnyItem 3
    pieces         regions
      . . . . .    1 1 1 1 1
      . . + . .    1 1 1 1 1
      . . . . .    1 1 1 1 1
      . . . . .    2 2 2 2 2
      . . . . .    2 2 2 2 2
  )");
  Swap({3, 4}, {3, 4});
  EXPECT_EQ(Game().GetTargetLeft(), "ItemCross,1;ItemAnyItem,3;");
}

TEST_F(PuzzleSceneInstanceTest, TargetsThatAreMetWhileTheTurnsAreLockedWinAfterTheLastMove) {
  StartLevel(std::string("  moves 1") + TwoBoards);
  StartSwap({3, 2}, {3, 3});
  Await([] { return &Board() == Scene().Boards()[1]; });
  for (auto type : {GameTargetType::Red, GameTargetType::Green}) Scene().NotifyTargetAdded(type, -40);
  Await([] { return Game().IsGameEnd(); });
  EXPECT_TRUE(Game().Level->TrueForWin());
}

TEST_F(PuzzleSceneInstanceTest, LockedLevelWithoutMovesIsLostOnlyAfterUnlock) {
  StartLevel(TwoMoves);
  Scene().LockScene();
  Game().SetMoveStep(0);
  Scene().TryEndGame();
  Frames(5);
  EXPECT_FALSE(Game().IsGameEnd());
  Scene().UnLockScene();
  Await([] { return Game().IsGameEnd(); });
}

TEST_F(PuzzleSceneInstanceTest, BallColouredDuringQuickLastMoveStillWins) {
  OpenWithoutRefill(R"(
    moves 3
    colours r g
    targets DiscolorBall 1
    pieces
      b b y b # b  b y b
      y y b y # y  y b y
      # # # # # #  # # #
      b b y b # #  # # #
      y y b y # g Or g y)");
  SkipOpening();
  Swap({3, 5}, {4, 5});
  StartSwap({8, 5}, {9, 5});
  Frames(10);
  StartSwap({3, 2}, {4, 2});
  WaitUntilIdle();
  EXPECT_EQ(MovesLeft(), 0);
  EXPECT_TRUE(Game().Level->TrueForWin()) << Board().ToString();
}

TEST_F(PuzzleSceneInstanceTest, SaveLoadedDuringBoardChangeOpensSavedBoard) {
  StartLevel(TwoBoards);
  Puzzle::PuzzleGameFullInfo save = PuzzleDumpCollector::DumpFullInfo();
  save.set_boardindex(1);
  StartSwap({3, 2}, {3, 3});
  Await([] { return Scene().SceneView()->IsMoving(); });
  Reload(save);
  WaitUntilIdle();
  EXPECT_EQ(Scene().CurrentBoardIndex(), 1);
}

TEST_F(PuzzleSceneInstanceTest, SaveCanBeLoadedAtAnyTimeDuringMove) {
  for (int frames = 0; frames < 70; frames += 3) {
    StartLevel(TwoBoards);
    Puzzle::PuzzleGameFullInfo save = PuzzleDumpCollector::DumpFullInfo();
    save.mutable_boards(0)->mutable_subregions(0)->mutable_lefttargets(0)->set_targetcount(30);
    Reload(save);
    Frames(10);
    StartSwap({3, 2}, {3, 3});
    Frames(frames);
    Reload(save);
    Frames(200);
    EXPECT_EQ(Game().GetTargetLeft(), "Red,34;Green,40;") << frames;
    EXPECT_TRUE(Scene().IsSceneIdle()) << frames;
  }
}

TEST_F(PuzzleSceneInstanceTest, SaveOfLaterBoardLoadsAndReportsIdleOnce) {
  StartLevel(TwoBoards);
  Swap({3, 2}, {3, 3});
  Puzzle::PuzzleGameFullInfo save = PuzzleDumpCollector::DumpFullInfo();
  std::string board = Board().ToString();

  StartLevel(TwoBoards, 2);
  const int& idles = CountEvents<GameIdleEvent>();
  Reload(save);
  Frames(10);
  EXPECT_EQ(idles, 1);
  EXPECT_EQ(Board().ToString(), board);
  EXPECT_EQ(MovesLeft(), 49);
  Scene().NotifyTargetAdded(GameTargetType::Green, -1);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Green), 39);
}

TEST_F(PuzzleSceneInstanceTest, InvalidSaveIsRejectedAndLevelContinues) {
  StartLevel(TwoBoards);
  using Save = Puzzle::PuzzleGameFullInfo;
  void (*damages[])(Save&) = {
      [](Save& save) { save.mutable_boards()->RemoveLast(); },
      [](Save& save) { save.set_boardindex(2); },
      [](Save& save) { save.set_boardindex(-1); },
      [](Save& save) { save.mutable_boards(1)->mutable_blocks()->RemoveLast(); },
      [](Save& save) { save.mutable_boards(1)->clear_subregions(); },
      [](Save& save) { save.mutable_boards(0)->set_subregionindex(1); },
      [](Save& save) { save.mutable_boards(0)->mutable_blocks(8)->set_nodetypevalue(7); },
  };
  PuzzleBoard* running = &Board();
  for (auto damage : damages) {
    Save save = PuzzleDumpCollector::DumpFullInfo();
    damage(save);
    Reload(save);
    EXPECT_TRUE(TakeLogged("does not fit"));
    ASSERT_EQ(&Board(), running);
  }
}

}  // namespace
