#include "engine/files/text/Text.h"
#include "events/bird/ShruikenCollectEvent.h"
#include "framework/random/LCG.h"
#include "puzzle/Cakes.h"
#include "puzzle/elements/planes/PlaneUtility.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/pops/PopBlockListInfo.h"
#include "puzzle/model/pops/PuzzlePopGroupWallPaper.h"
#include "puzzle/model/pops/items/PuzzlePopGroupColorManager.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupPower.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePatternGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

class SpecialPiecesTest : public CakesTest {
 protected:
  /// Plays a board of 7 x 7 cakes, with piece `second` in the middle and `first` to the left of it.
  void StartAmongCakes(const std::string& first, const std::string& second, const std::string& settings = "") {
    std::string cakes = "  o o o o o o o\n";
    StartLevel(WithCakes(settings + "pieces\n" + cakes + cakes + cakes + "  o o " + first + " " + second + " o o o\n" +
                         cakes + cakes + cakes));
  }
  void Fire(const std::string& first, const std::string& second) {
    StartAmongCakes(first, second);
    Swap({first == "o" ? 4 : 3, 4}, {4, 4});
    ExpectNothingLocked();
  }
};

TEST_F(SpecialPiecesTest, SpecialPieceHitsEachCellOfItsPatternOnce) {
  struct Case {
    const char *first, *second, *hits;
  };
  for (Case one : {
           Case{"o", "-", "......./......./......./111_111/......./......./......."},
           Case{"o", "|", "...1.../...1.../...1.../..._.../...1.../...1.../...1..."},
           Case{"o", "@", "......./..111../.11111./.11_11./.11111./..111../......."},
           Case{"r", "|", "..1..../..1..../..1..../..__.../..1..../..1..../..1...."},  // goes off in its new cell
           Case{"-", "|", "...1.../...1.../...1.../11__111/...1.../...1.../...1..."},
           Case{"-", "@", "..111../..111../1111111/11__111/1111111/..111../..111.."},
           Case{"@", "@", "..111../.11111./1111111/11__111/1111111/.11111./..111.."},
           Case{"%", "%", "1111111/1111111/1111111/11__111/1111111/1111111/1111111"},
       }) {
    Fire(one.first, one.second);
    EXPECT_EQ(Hits(), one.hits) << one.first << one.second;
  }
}

TEST_F(SpecialPiecesTest, NewSpecialPieceCanBeSwappedAtOnce) {
  StartAmongCakes("r", "-");
  Cell(4, 4).ExecuteKey(NodeKey(NodeType::V1, NodeValue::None), true);
  Swap({3, 4}, {4, 4});
  EXPECT_EQ(MovesLeft(), 49);
}

TEST_F(SpecialPiecesTest, PlanesHitNeighbourCellsAndThenTheirTargets) {
  Fire("o", "+");
  EXPECT_EQ(AllHits(), 4 + 1) << Hits();
  Fire("+", "+");
  EXPECT_EQ(AllHits(), 7 + 3) << Hits();
}

TEST_F(SpecialPiecesTest, PlaneCarriesMergedSpecialPieceToTarget) {
  for (auto [load, hits] : {std::pair("|", "......1/.1....1/__1..._/.1....1/......1"),
                            std::pair("-", "......./.1...../__2111_/.1...../......."),
                            std::pair("@", ".....11/.1..111/__1.11_/.1..111/.....11")}) {
    StartLevel(WithCakes(std::string(R"(
      targets Nut 1
      pieces
        o o o o o o o
        o o o o o o o
        + )") + load +
                         R"( o o o o N9
        o o o o o o o
        o o o o o o o)"));
    Swap({1, 3}, {2, 3});
    EXPECT_EQ(Hits(), hits);
    EXPECT_EQ(Node(7, 3)->HitPoint(), 8) << "the plane and its load hit twice";
    ExpectNothingLocked();
  }
}

TEST_F(SpecialPiecesTest, RocketHitsCellsInSequenceAndStopsAtBiscuit) {
  StartLevel(WithCakes("pieces\n  o o o  o o o o o\n  o o B2 o - o o o"));
  StartSwap({5, 1}, {5, 1});
  Await([] { return Node(6, 1)->HitPoint() < 9; });
  EXPECT_EQ(Node(8, 1)->HitPoint(), 9);
  EXPECT_TRUE(Cell(8, 1).IsLocked());
  WaitUntilIdle();
  EXPECT_EQ(Hits(), "......../.._1_111");
  EXPECT_EQ(Node(3, 1)->HitPoint(), 1);
  ExpectNothingLocked();
}

TEST_F(SpecialPiecesTest, HammersHitOneCellOrItsRowAndColumn) {
  StartAmongCakes("-", "o");
  LevelStore::Make<PuzzlePopGroupPower>("NormalHammer", Cell(1, 7), PuzzlePowerType::NormalHammer, PopPattern::Cross,
                                        PuzzlePatternGroup::Offset1, PuzzlePatternGroup::RangeCross1)
      ->Pop();
  LevelStore::Make<PuzzlePopGroupSuperHammer>(Cell(6, 2))->Pop();
  Frames(120);
  EXPECT_EQ(Hits(), "1....1./.....1./.....1./.._..1./.....1./1111111/.....1.");
  ExpectNothingLocked();
}

TEST_F(SpecialPiecesTest, RainbowBallPopsColourAndKeepsEarnedSpecialPiece) {
  StartLevel(WithCakes(R"(
    targets Red 20
    pieces
      o o o o o o o
      o r o o o g r
      r % r r o g b)"));
  const int& collected = CountEvents<ShruikenCollectEvent>();
  Swap({2, 2}, {2, 1});
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Red), 15);
  EXPECT_EQ(Board().GetCurrentNodeTypeCount(NodeType::Normal), 3);
  EXPECT_EQ(Board().GetActiveItemBlocks(NodeType::V1).size(), 1u) << Board().ToString();
  EXPECT_EQ(collected, 2);
  ExpectNothingLocked();
}

TEST_F(SpecialPiecesTest, SimultaneouslyHitRainbowBallsPopTwoMostCommonColours) {
  StartLevel(WithCakes(R"(
    pieces
      o o o o o o o o o
      o o o % - % o o o
      o o o o o o o o o
      r r g r g b g r o)"));
  Swap({5, 3}, {5, 3});
  ASSERT_EQ(Board().GetActiveNormalBlocks().size(), 1u) << Board().ToString();
  EXPECT_EQ(Board().GetActiveNormalBlocks()[0]->StayingNode->Value, NodeValue::Blue);
  ExpectNothingLocked();
}

TEST_F(SpecialPiecesTest, RainbowBallConvertsColourIntoSpecialPiecesAndReleasesColour) {
  StartLevel(WithCakes(R"(
    pieces          layers
      o o o o o o   . . . . . . 
      o o o o o o   . . . . . .
      o r o o o r   . . . . . c
      o o o o o o   . . . . . .
      o o o o o o   . . . . . .
      o o o o % @   . . . . . .)"));
  Swap({5, 1}, {6, 1});
  EXPECT_EQ(Hits().substr(0, 34), "111.../1111../1_11._/1111../111...");
  EXPECT_EQ(Node(6, 4)->Type, NodeType::Normal) << "a chained piece was changed";
  EXPECT_TRUE(Cell(6, 4).CanAllStatuesSwitch());
  EXPECT_EQ(PuzzlePopGroupColorManager::Instance()->GetAllColorMaxNodeValue(Cell(1, 1)), NodeValue::Red);
  ExpectNothingLocked();
}

TEST_F(SpecialPiecesTest, RainbowBallReleasesOnlyItsOwnColour) {
  StartLevel(WithCakes(R"(
    pieces          layers
      o o o o o o   . . . . . .
      r o - o % r   c . . . . .)"));
  ASSERT_EQ(PuzzlePopGroupColorManager::Instance()->GetAllColorMaxNodeValue(Cell(1, 1)), NodeValue::Red);
  Swap({5, 1}, {6, 1});
  ASSERT_EQ(Board().GetActiveNormalBlocks().size(), 1u) << Board().ToString();
  EXPECT_EQ(PuzzlePopGroupColorManager::Instance()->GetAllColorMaxNodeValue(Cell(1, 1)), NodeValue::None);
}

TEST_F(SpecialPiecesTest, ReplacedRainbowBallStillPopsItsColour) {
  for (NodeType successor : {NodeType::Normal, NodeType::All}) {
    for (bool sendsRays : {false, true}) {
      StartLevel(WithCakes("pieces\n  o o o o o o o\n  r o % r o o r"));
      StartSwap({3, 1}, {4, 1});
      Await([=] { return sendsRays ? Node(1, 1)->IsFSMLocked() : Cell(1, 1).IsLocked(); });
      Cell(4, 1).ExecuteKey({successor, NodeValue::Green}, true);
      WaitUntilIdle();
      EXPECT_TRUE(Board().GetActiveNormalBlocks().empty()) << Board().ToString();
      ExpectNothingLocked();
    }
  }
}

TEST_F(SpecialPiecesTest, SwapsDuringBlastsEndWithFullIdleBoard) {
  for (int seed = 1; seed <= 10; ++seed) {
    StartLevel(R"(
      moves 999
      colours r g b y
      targets Red 9999, ClearGrass 999, ClearIce 999
      set 1: colours, - 4, | 4, @ 4, + 8, % 3
      generators 1
      pieces            layers
        . . . . . . .   . . .  .  . . .
        . + . . % . .   . . .  .  . . .
        . . . . . . @   . . i2 i2 . . .
        . - . . . . .   . . i2 i2 . . .
        . . . . + . .   . c .  .  . j .
        . . . . . . .   g g .  .  . . .)",
               seed);
    LCG dice;
    dice.InitState(seed, seed);
    for (int turn = 0; turn < 25; ++turn) {
      auto moves = PotentialPopGroup::GetAllSwitch(Board());
      if (!moves.empty()) {
        const PotentialSwitch& move = moves[dice.NextUInt(moves.size())];
        StartSwap(move.MatchPositionFrom, move.MatchPositionTo);
      }
      Frames(1 + dice.NextUInt(50));  // the next swap usually starts while pieces are still falling
    }
    WaitUntilIdle();
    Frames(90);
    WaitUntilIdle();
    SCOPED_TRACE("seed " + std::to_string(seed) + "\n" + Board().ToString());
    ExpectNothingLocked();
    int plain = 0;
    for (PuzzleBlockInstance* block : Board().Blocks()) {
      EXPECT_FALSE(block->IsEmtpyBlock() && block->Coord.y > 1);
      EXPECT_FALSE(PuzzlePopGroupChanger::Instance()->HasGroup(*block, true));
      plain += block->StayingNode && block->StayingNode->Type == NodeType::Normal;
    }
    EXPECT_GE(Board().GetCurrentNodeTypeCount(NodeType::Normal), plain);
  }
}

// ---- Targets of planes.

TEST_F(SpecialPiecesTest, PlanesPreferTargetsThatNoOtherPlaneIsHeadingFor) {
  StartLevel(WithCakes("targets Nut 2\npieces\n  o o o o  o\n  + o o N9 N9"));
  BlockList nuts{&Cell(4, 1), &Cell(5, 1)};
  EXPECT_TRUE(std::ranges::is_permutation(PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 2), nuts));
  for (int taken : {0, 1}) {
    PlaneUtility::AddTargetingBlock(*nuts[taken]);
    EXPECT_EQ(PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 1), BlockList{nuts[1 - taken]});
    PlaneUtility::RemoveTargetingBlock(*nuts[taken]);
  }
}

TEST_F(SpecialPiecesTest, PlanesChooseIneffectiveTargetsLast) {
  OpenWithoutRefill(WithCakes(R"(
    targets ClearIce
    pieces         layers
      o o D o o    . . . iz1 iz1
      + o o o _    . . . .   .)"));
  SkipOpening();
  const BlockList useless{&Cell(3, 2), &Cell(4, 2), &Cell(5, 2), &Cell(5, 1)};
  const BlockList targets = PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 10);
  ASSERT_EQ(targets.size(), 10u);
  EXPECT_TRUE(std::ranges::is_permutation(BlockList(targets.begin() + 6, targets.end()), useless));
}

TEST_F(SpecialPiecesTest, PlanesAvoidCellsLockedByAnotherBlast) {
  StartLevel(WithCakes("targets ClearIce\npieces layers\n  o o o o  . . i i\n  + o o o  . . . ."));
  const BlockList iced{&Cell(3, 2), &Cell(4, 2)};
  EXPECT_TRUE(std::ranges::is_permutation(PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 2), iced));
  PopBlockListHelper::LockNode(iced, true);
  for (const PuzzleBlockInstance* target : PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 5))
    EXPECT_FALSE(std::ranges::count(iced, target));
}

TEST_F(SpecialPiecesTest, PlanesFindLargePieces) {
  for (auto [target, piece] : {std::pair("SnowMan 8", "Z"), std::pair("Boulder 1", "Q"), std::pair("PopCorn 6", "Y")}) {
    StartLevel(
        WithCakes(Format("targets {0}\npieces\n  o o o o o o o {1} {1}\n  + o o o o o o {1} {1}", target, piece)));
    EXPECT_GE(PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 1).at(0)->Coord.x, 8) << target;
  }
}

TEST_F(SpecialPiecesTest, NoPlaneFliesIntoAHole) {
  StartLevel(WithCakes("pieces\n  o #\n  + #"));
  EXPECT_EQ(PlaneUtility::GetTargetBlock(Board(), Cell(1, 1), 6).size(), 2u);
}

TEST_F(SpecialPiecesTest, PlaneInFlightDoesNotBlockNextLevel) {
  StartAmongCakes("o", "+");
  StartSwap({4, 4}, {4, 4});
  Await(PlaneUtility::IsPlaneFlying);
  PuzzlePopGroupWallPaper::CreateAndPop(nullptr, Cell(1, 1), Cell(1, 1), PuzzleDir::Up);
  ASSERT_TRUE(PuzzlePopGroupWallPaper::IsPoping());
  StartAmongCakes("o", "+");
  EXPECT_FALSE(PlaneUtility::IsPlaneFlying());
  EXPECT_TRUE(Scene().IsSceneIdle());
}

}  // namespace
