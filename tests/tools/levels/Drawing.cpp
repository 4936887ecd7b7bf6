#include <filesystem>
#include <fstream>

#include "content/GameAssetManager.h"
#include "engine/files/Quoted.h"
#include "puzzle/Level.h"
#include "puzzle/play/levels/GameLevelManager.h"

namespace {

class LevelDrawing : public LevelTest {
 protected:
  static std::vector<PuzzleDir> Pulls(const LevelData::BlockData& cell) {
    std::vector<PuzzleDir> ways;
    for (const auto& pull : cell.dropPrioritys) ways.push_back(pull.Dir());
    return ways;
  }
};

TEST_F(LevelDrawing, TargetsWithoutNumberCountAllDrawnPieces) {
  Open(R"(
    targets ClearIce, Nut, Boulder, PopCorn, Cherry, FindHidden
    cherries 1: 2
    pieces            layers              groups
      Q Q . Y Y .     . .   .    . . .    . . . . . .
      . . . Y Y Q     . .   .    . . .    . . . . . .
      N3 N . . . Q    . .   .    . . .    . . . . . .
      . . . E E E     i ih1 i2h1 j j j    . . . 1 1 1
  )");
  EXPECT_EQ(Game().GetTargetLeft(), "ClearIce,4;Nut,2;Boulder,2;PopCorn,6;Cherry,2;FindHidden,1;");
}

TEST_F(LevelDrawing, ArrowsDefineFallDirectionsAndGenerators) {
  using enum PuzzleDir;
  GameLevelData& board = PrepareLevel(R"(
    pieces     ways
      . . .    > > v
      # # .    # # v!
  )")
                             ->Boards[0];
  EXPECT_TRUE(board.GetBlock(0, 2)->Generating);
  EXPECT_EQ(std::ranges::count(board.PuzzleBlocks, true, &LevelData::BlockData::Generating), 1);
  EXPECT_EQ(Pulls(*board.GetBlock(2, 2)), std::vector{Left});
  EXPECT_EQ(Pulls(*board.GetBlock(3, 2)).front(), Left);
  EXPECT_EQ(Pulls(*board.GetBlock(3, 1)), std::vector{Up});
}

TEST_F(LevelDrawing, DrawingErrorIsReportedWithLine) {
  const std::pair<const char*, const char*> faults[] = {
      {"pieces\n  . .\n  . ?", ":3: unknown piece '?'"}, {"pieces\n  . .\n  . . .", ":3: this row has 3 cells"},
      {"pieces\n  =:4\n  .", "there is no set 4"},       {"pieces ways\n  . I1", "each teleport needs"},
      {"targets Nut\npieces\n  .", "needs a number"},
  };
  for (auto [drawn, told] : faults) {
    testing::internal::CaptureStderr();
    EXPECT_ANY_THROW(PrepareLevel(drawn));
    EXPECT_NE(testing::internal::GetCapturedStderr().find(told), std::string::npos) << told;
  }
}

TEST_F(LevelDrawing, UnplayableLevelIsRejected) {
  const std::pair<const char*, const char*> faults[] = {
      {"Red 9\npieces\n  . .\n  # #\n  . #", ":5: nothing can fill cell 1"},
      {"Red 9\npieces\n  L\n  .", ":4: nothing can fill"},
      {"Red 9\npieces layers\n  . _\n  . .", ":4: nothing can fill"},
      {"Red 9\ncolours g b y\npieces\n  .", ":1: the board cannot give the target Red"},
      {"Rock\npieces\n  R", ": unknown target Rock. Possible targets: Blue"},
      {"Nut 2\npieces\n  N", ":1: the board cannot give the target Nut: there are only 1"},
      {"DropCollect\npieces\n  D", "it has no exit"},
      {"ClearGrass\npieces\n  .", "no grass to start from"},
      {"PopCorn\npieces\n  Y Y\n  Y .", ":3: 'Y' must fill a rectangle of 2x2"},
      {"FindHidden\npieces layers\n  . . . ih1 ih1 ih1", ":3: 'h' must fill a rectangle"},
      {"Nut\npieces\n  N4", ":3: 'N' has at most 3 hit points"},
      {"Red 9\nset 1: r/i4, colours\ngenerators 1\npieces\n  .", ":2: 'i' has at most 3 hit points"},
      {"Red 9\ngenerators 2\npieces\n  .", ":2: there is no set 2"},
      {"Boulder\ntargets Red 9\npieces regions\n  Q Q 1 1\n  Q Q 2 2", "all cells of a 'Q' must be in one region"},
      {"Red 9\npieces ways\n  . . > v\n  . . ^ <", ":4: pieces fall in a circle"},
      {"Red 9\npieces ways\n  . . > >", ":3: pieces do not fall downwards here. Add a wind"},
      {"Red 9\npieces ways\n  . O1\n  . I1", ":4: pieces fall in a circle"},
      {"Red 9\npieces layers ways\n  . . _ . O1 .\n  . . . . I1 .", ":4: pieces fall in a circle"},
      {"Red 9\ntargets Nut\npieces regions\n  K . 1 2\n  . N 1 2\n  . . 1 2",
       ":2: what Nut needs can fall into a region"},
      {"DropCollect\ntargets Red 9\npieces ways regions\n  D x 1\n  . x 2", ":1: a level with one board"},
      {"DropOut\ntargets DropCollect 1\npieces ways regions\n  D . . . 1 1\n  # . . . 1 1\n  # . . x 2 2",
       ":4: a piece that must be brought down later"},
      {"Red 9\ntargets DropCollect 1\npieces ways regions\n  D G . . 1 1\n  . # x # 2 2",
       ":4: a piece that must be brought down later"},
      {"FindHidden 2\npopsicles 1x2 1x2\npieces layers\n  . . i i\n  . . i .", "popsicles do not fit"},
      {"Red 9\npopsicles 2x2\npieces layers\n  . . i i\n  . . i i", ":2: a popsicle must be 1x2 or 2x4"},
      {"ClearIce\npieces layers\n  . J iz1 .\n  . . iz1 .", ":4: jigsaw 1 lacks 1 pieces"},
      {"MusicBox 3\nmusic-boxes 1: 3\npieces groups\n  . . . .\n  m m 1 1", ":2: no region has 3 places"},
      {"Red 9\nset 1: @\nsurprises 1: 1\npieces groups\n  . . . .\n  S S 1 1", ":3: 2 surprise boxes need 2 sets"},
      {"Nut 4\nset 1: N, N\npieces\n  . N\n  . S:1", ":1: the board cannot give the target Nut: there are only 3"},
      {"Red 9\nmoves 20\npieces\n  .", ":5: 'moves' is already set in line 2"},
      {"Red 9\npieces layers\n  X X z1 z1", "chain of crackers"},
      {"Red 9\ntargets Red 9\npieces regions\n  . 2\n  . 1", ":1: what Red needs cannot fall"},
      {"DropOut 2\nset 1: D, colours\ngenerators 1\npieces\n  .", "there are only 0"},
      {"WaterDrop\npieces layers\n  N d", "a drop needs a plain piece"},
      {"Red 9\nset 1: O\npieces layers\n  U:1 i", "layers below 'U'"},
      {"Red 9\nset 1: S 5, colours\ngenerators 1\npieces\n  .", ":2: 'S' does not fall"},
      {"Red 9\nset 1: colours, N\npieces\n  S:1", ":2: the set of a box can only contain single pieces"},
      {"Red 9\nsequence 1: r\ngenerators 1\npieces\n  .", ":2: if only Red pieces fall"},
      {"Red 9\npieces\n  . .\n  . .", "no room for a match"},
      {"Red 9, Blue 9, Green 9, Yellow 9, Nut, Cake, Foam\npieces\n  N K F", "a level can have 6 kinds of targets"},
  };
  auto tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../tools/levels/show.py";
  std::string file = folder + "/Faulty.level";
  for (auto [drawn, told] : faults) {
    std::ofstream(file) << "targets " << drawn << "\nmoves 9\n";
    testing::internal::CaptureStderr();
    EXPECT_NE(std::system((ShellQuoted(tool) + " " + ShellQuoted(file)).c_str()), 0);
    EXPECT_NE(testing::internal::GetCapturedStderr().find(told), std::string::npos) << told;
  }
}

TEST_F(LevelDrawing, EveryGameLevelOpensAndAcceptsMoves) {
  auto catalogue = GameAssetManager::Instance()->LoadAsset<LevelArrangeData>(LevelArrangeData::DATA_PATH);
  for (const auto& entry : catalogue->GetGameAllDatas()) {
    SCOPED_TRACE(entry.LevelName);
    GameLevelManager::Instance()->SetLevelFromExtern(entry.LevelName, "", "", "");
    Enter();
    SkipOpening();
    EXPECT_TRUE(PuzzleGameMain::CanPlayerClick());
    EXPECT_FALSE(TakeLogged("[LevelData]"));
    Leave();
  }
}

}  // namespace
