#include "framework/random/TesselRandom.h"
#include "puzzle/Level.h"
#include "puzzle/elements/powers/PuzzlePowerManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/pops/PopingHelper.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupPower.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePatternGroup.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/records/PuzzleBoardCheck.h"
#include "puzzle/view/PuzzleViews.h"

namespace {

struct Sample {
  std::string name;
  std::string settings;
  std::string pieces;  // one word for each of the four cells in the middle
  std::string layers = ". . . .";
};

const Sample Samples[] = {
    {"Cake", "targets Cake", "K1 K2 K3 ."},
    {"Nut", "targets Nut", "N1 N2 N3 ."},
    {"Rock", "targets DogRock", "R1 R2 R3 ."},
    {"Gift", "targets Red 30", "G1 G2 G3 ."},
    {"Biscuit", "targets PropBlocker", "B1 B2 . ."},
    {"MusicBox", "targets MusicBox", "M3 M1 m2 ."},
    {"Cherry", "targets Cherry", "C C E .", "j j2 j ."},
    {"Cracker", "targets Red 30", "X4 X4 X2 X3"},
    {"ColourRocket", "set 1: r, g, b\ntargets ColorRocket", "T3:1 . . ."},
    {"Ball", "targets DiscolorBall", "O O O O"},
    {"Foam", "targets Foam", "F F . ."},
    {"HardFoam", "targets Red 30", "H . . ."},
    {"Paint", "targets Paint", "P Pr . ."},
    {"PaintThatTipsOver", "targets Red 30", "P Pr Pg ."},
    {"Launcher", "targets WaterDrop 6", "L3 . . ."},
    {"CellLauncher", "targets WaterDrop2 4", "W . . ."},
    {"SurpriseBox", "set 1: -, @, N, g/d\ntargets Nut 1", "S2:1 . . ."},
    {"Jupiter", "set 1: O, O\ntargets DiscolorBall 4", "U2:1 . . ."},
    {"SnowMan", "targets SnowMan", "Z2 Z2 Z2 Z2"},
    {"Boulder", "targets Boulder", "Q3 Q3 Q3 Q3"},
    {"PopCorn", "targets PopCorn", "Y Y Y Y"},
    {"Popsicle", "targets FindHidden", ". . . .", "ih1 i2h1 ih2 ih2"},
    {"PopsicleByChance", "popsicles 1x2 1x2\ntargets FindHidden", ". . . .", "i i i i"},
    {"SpreadingIce", "targets SpreadingIce", ". . . .", "s s . ."},
    {"WallPaper", "targets Nut", "N . . N", "w w w w"},
    {"Jigsaw", "set 1: colours, J 150\ngenerators 1\ntargets Nut", "N . . N", "z1 z1 z1 z1"},
    {"WaterDrops", "targets WaterDrop 2, WaterDrop2 2", ". . . .", "d d D D"},
    {"FallingDrops", "set 1: colours, g/d 60\ngenerators 1\ntargets WaterDrop 5", ". . . ."},
    {"FoodBag", "targets Red 30", ". . . .", "f f2 f2 ."},
};

/// Returns the text of a level with 7 x 7 cells. The sample's four cells are in the middle of the second and third row
/// from below.
std::string Drawing(const Sample& sample, const std::string& settings) {
  std::istringstream pieces(sample.pieces), layers(sample.layers);
  auto row = [](std::istringstream& words, bool own) {
    std::string first = ".", second = ".";
    if (own) words >> first >> second;
    return "  . . " + first + " " + second + " . . .  ";
  };
  std::string text = "moves 400\ncolours r g b y\n" + settings + "\npieces layers\n";
  for (int y = 7; y > 0; --y) text += row(pieces, y == 2 || y == 3) + row(layers, y == 2 || y == 3) + "\n";
  return text;
}

class EveryElementTest : public LevelTest, public testing::WithParamInterface<Sample> {
 protected:
  /// Plays moves all over the board. Returns the board and the remaining targets after each move.
  std::vector<std::string> PlayOut(const std::string& drawing, int moves = 400) {
    Random::Seed(7);
    StartLevel(drawing);
    std::vector<std::string> boards;
    Random hand(3);
    while (!Game().IsGameEnd() && std::ssize(boards) < moves) {
      PuzzleBlockInstance& cell = Cell(hand.NextInt(1, 7), hand.NextInt(1, 7));
      int before = MovesLeft();
      Swap(cell.Coord, cell.Coord + (hand.NextInt(0, 2) ? FastVector2Int::Up : FastVector2Int::Right));
      if (auto move = PotentialPopGroup::GetPotentialSwitch(Board()); move && MovesLeft() == before)
        Swap(move->MatchPositionFrom, move->MatchPositionTo);
      boards.push_back(Board().ToString() + Game().GetTargetLeft());
    }
    return boards;
  }
};

TEST_P(EveryElementTest, AutomatedPlayWinsLevelWithElement) {
  std::vector<std::string> boards = PlayOut(Drawing(GetParam(), GetParam().settings));
  EXPECT_TRUE(Game().Level->TrueForWin()) << boards.back();
}

TEST_P(EveryElementTest, FinalPopEndsWhileElementIsOnBoard) {
  std::string settings = GetParam().settings;
  StartLevel(Drawing(GetParam(), settings.substr(0, settings.find("targets")) + "targets Egg 1"));
  Scene().NotifyTargetAdded(GameTargetType::Egg, -1);
  Await([] { return Game().IsGameEnd(); });
  EXPECT_TRUE(Game().Level->TrueForWin());
}

TEST_P(EveryElementTest, DrawnViewsDoNotChangeGameResult) {
  std::string drawing = Drawing(GetParam(), GetParam().settings);
  std::vector<std::string> headless = PlayOut(drawing, 20);
  PuzzleViews::Headless = false;
  std::vector<std::string> drawn = PlayOut(drawing, 20);
  ASSERT_EQ(drawn.size(), headless.size());
  for (size_t move = 0; move < drawn.size(); ++move) ASSERT_EQ(drawn[move], headless[move]) << "after move " << move;
  EXPECT_FALSE(TakeLogged("missing") || TakeLogged("Missing"));
}

/// The game calls HitsAnything() before it uses up a hammer or sends a plane to a cell. So its result must agree with
/// what a hit on this cell really does.
TEST_P(EveryElementTest, HitsAnythingAgreesWithRealHit) {
  for (FastVector2Int place : {FastVector2Int(3, 2), {4, 2}, {3, 3}, {4, 3}}) {
    StartLevel(Drawing(GetParam(), GetParam().settings));
    PuzzleBlockInstance& cell = Cell(place.x, place.y);
    const bool isTold = PopingHelper::HitsAnything(cell, EliminateType::Power);

    PuzzlePoppingMethod blow(1, NodeValue::None, NodeType::None, EliminateType::Power);
    blow.PoppingGroup =
        LevelStore::Make<PuzzlePopGroupPower>("NormalHammer", cell, PuzzlePowerType::NormalHammer, PopPattern::Cross,
                                              PuzzlePatternGroup::Offset1, PuzzlePatternGroup::RangeCross1);
    std::vector<IPoppable*> layers;
    TwoSetPoppableList all(cell.StayingNode ? &cell.StayingNode->PuzzleStatuses : nullptr, &cell.PuzzleStatuses);
    while (IPoppable* layer = all.MoveNext()) layers.push_back(layer);
    bool hits = false;
    for (IPoppable* layer : layers) {
      const PopableElementType kind = layer->PopableType();
      if (!PopingHelper::PopRuleOne(blow, kind)) continue;
      const PopResult result = layer->PopSelf(blow, nullptr, false).popResult;
      blow.HadPop(kind, result);
      // A hit that fills a paint bucket or peels wallpaper doesn't count as damage, but LastPopInfo records it.
      const PuzzleState* state = layer->AsState();
      const PuzzleNodeInstance* node = cell.StayingNode;
      const bool isNoted = state  ? !cell.LastPopInfo.CanPop(blow, *state)
                           : node ? !cell.LastPopInfo.CanPop(blow, *node)
                                  : false;
      hits |= isNoted || result == PopResult::NotDestroy || result == PopResult::Destroy;
    }
    EXPECT_EQ(hits, isTold) << place.ToString() << "\n" << Board().ToString();
  }
}

using HastyPlayTest = LevelTest;

TEST_F(HastyPlayTest, SwapsDuringBlastsLeaveValidBoard) {
  constexpr NodeType items[] = {NodeType::H1, NodeType::V1, NodeType::Area3, NodeType::Cross, NodeType::All};
  for (int seed = 1; seed <= 40; ++seed) {
    Random::Seed(seed);
    GameLevelManager::Instance()->SetLevelFromExtern(seed % 4 ? "Blockers" : "Covers", "", "", "");
    Enter();
    MarlowFramework::TesselRandom::InitState(seed, seed);
    NodeFactory::InitState(seed, seed);
    SkipOpening();
    Random hand(seed);
    for (int deed = 0; deed < 120 && !Game().IsGameEnd(); ++deed, Frames(hand.NextInt(1, 14))) {
      PuzzleBlockInstance& cell = Cell(hand.NextInt(1, Board().Width - 1), hand.NextInt(1, Board().Height - 1));
      PuzzleNodeInstance* node = cell.StayingNode;
      if (!node || !node->CanMove() || cell.IsLocked() || !cell.CanAllStatuesSwitch()) continue;
      if (node->Type != NodeType::Normal)
        StartSwap(cell.Coord, cell.Coord + FastVector2Int::Up);
      else if (PuzzleNodeInstance* item = cell.ExecuteKey(NodeKey(items[deed % 5], NodeValue::None), false))
        PuzzlePopGroupSelf::CreateAndPop(*item, false, nullptr, 0.25f);
    }
    WaitUntilIdle();
    Frames(60);
    WaitUntilIdle();
    if (!Game().IsGameEnd()) EXPECT_EQ(PuzzleBoardCheck::DescribeFaults(), "") << seed << "\n" << Board().ToString();
    Leave();
  }
}

INSTANTIATE_TEST_SUITE_P(Each, EveryElementTest, testing::ValuesIn(Samples),
                         [](const auto& each) { return each.param.name; });

}  // namespace
