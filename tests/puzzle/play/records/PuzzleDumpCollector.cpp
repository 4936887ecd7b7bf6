#include "puzzle/play/records/PuzzleDumpCollector.h"

#include "PuzzleDumpInfo.pb.h"
#include "puzzle/Level.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/records/ReloadGameCommand.h"

namespace {

class PuzzleDumpCollectorTest : public LevelTest {
 protected:
  void Move() {
    auto move = PotentialPopGroup::GetPotentialSwitch(Board());
    ASSERT_TRUE(move) << Board().ToString();
    Swap(move->MatchPositionFrom, move->MatchPositionTo);
  }
  void Load(const Puzzle::PuzzleGameFullInfo& save) {
    MarlowFramework::MarlowEventManager::instance()->Raise(ReloadGameCommand(save));
    Frames(30);
    WaitUntilIdle();
  }
  static std::string SerializeLevel() { return PuzzleDumpCollector::DumpFullInfo().SerializeAsString(); }
};

TEST_F(PuzzleDumpCollectorTest, CellsAreSerializedInAgentFormat) {
  Open("pieces      layers\n  r % # N2   gc2 i3 . .");
  auto red = PuzzleDumpCollector::DumpBlock(Cell(1, 1));
  EXPECT_EQ(std::tuple(red.nodetypevalue(), red.grassstate(), red.chainstate(), red.isvalid()),
            std::tuple(5, 1, 2, true));
  auto all = PuzzleDumpCollector::DumpBlock(Cell(2, 1));
  EXPECT_EQ(std::tuple(all.nodetypevalue(), all.icestate()), std::tuple(304, 3));
  auto hole = PuzzleDumpCollector::DumpBlock(Cell(3, 1));
  EXPECT_EQ(std::tuple(hole.nodetypevalue(), hole.isvalid()), std::tuple(-16, false));
  auto region = PuzzleDumpCollector::DumpSubLevel(Board()).activeblocks();
  auto nut = std::ranges::find(region, Cell(4, 1).Index, &Puzzle::BlockInfo::index);
  ASSERT_NE(nut, region.end());
  EXPECT_EQ(nut->nodehitpoint(), 2);
}

TEST_F(PuzzleDumpCollectorTest, ALoadedLevelPlaysOnAsItDidTheFirstTime) {
  StartLevel(R"(
    colours r g b y
    targets Red 200, ClearIce
    pieces            layers
      . . . .  . .    .  .  .  . . .
      . . . .  . .    .  i2 i2 . . .
      . . . K3 . .    .  i2 i2 . . .
      . . . .  . .    g  .  .  . . c2
      . . . .  . .    i3 .  .  . . .)");
  Move();
  auto save = PuzzleDumpCollector::DumpFullInfo();
  for (int moves = 0; moves < 2; ++moves) Move();
  std::string later = SerializeLevel(), laterBoard = Board().ToString();

  Load(save);
  EXPECT_EQ(SerializeLevel(), save.SerializeAsString());
  for (int moves = 0; moves < 2; ++moves) Move();
  EXPECT_EQ(Board().ToString(), laterBoard);
  EXPECT_EQ(SerializeLevel(), later);
}

TEST_F(PuzzleDumpCollectorTest, TargetsCountOnCurrentBoardAfterLoad) {
  StartLevel(R"(
    targets Red 5
    pieces
      - g b
    board
    offset 0 -14
    targets Red 7
    pieces
      K9 K9 K9
      -  r  r)");
  auto save = PuzzleDumpCollector::DumpFullInfo();
  save.set_boardindex(1);
  save.mutable_boards(0)->mutable_subregions(0)->mutable_lefttargets(0)->set_targetcount(0);
  Load(save);
  Swap({1, 1}, {1, 1});
  EXPECT_EQ(Board().SubTarget().at(0).Count, 5);
}

}  // namespace
