#include "framework/random/TesselRandom.h"
#include "puzzle/Level.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/play/drops/GeneratorCreater.h"

namespace {

class GeneratorsTest : public LevelTest {
 protected:
  /// Opens a board that holds one nut, and creates the generator that draws its pieces from set 1. `sets`: the lines of
  /// the level that define the sets of pieces.
  void Build(const std::string& sets, const std::function<void(LevelData::DropSet&)>& change = {}) {
    Open("colours r\n" + sets + "\npieces\n  N g\n  b y");
    LevelData::DropSet& drops = Board().DropProp;
    if (change) change(drops);
    source = GeneratorCreater::Create(*drops.GetDropConfig(1), Cell(1, 3).NodeGenerator, drops);
  }

  /// Draws pieces from the generator. Returns a letter for each: the colour, N for a nut, or - if nothing was drawn.
  std::string Draw(int count) {
    std::string drawn;
    while (count-- > 0) {
      auto key = source->GenerateNodeKey();
      drawn += !key ? '-' : key->Prop.Type == NodeType::Nut ? 'N' : "cygbrp"[static_cast<int>(key->Prop.Value)];
    }
    return drawn;
  }

  std::unique_ptr<IGenerator> source;
};

TEST_F(GeneratorsTest, HighestRandomValueStillDrawsPieceDespiteRounding) {
  constexpr uint32_t beforeHighest = 520343481;
  Build("set 1: r, g, b", [](LevelData::DropSet& drops) {
    for (auto& entry : drops.Drops.back().DropList) entry.ProbilityData.ForceWeight = 3333.3f;
  });
  MarlowFramework::TesselRandom::InitState(1, beforeHighest);
  EXPECT_EQ(Draw(1), "b");
  NodeFactory::InitState(1, beforeHighest);
  EXPECT_TRUE(NodeFactory::GetRandomProp(std::vector<LevelData::DropProp>(3, {{}, 3333.3f})));
}

TEST_F(GeneratorsTest, DropSetsDrawEntriesByTheirRules) {
  const std::pair<const char*, const char*> cases[] = {
      {"sequence 1: r, g, b", "rgbrgb"},
      {"sequence 1: r, N, b\nat-once N 1", "rbrbrb"},
      {"sequence 1: r, N, b\nat-once N 2", "rNbrNb"},  // drawn nuts aren't placed, so there is always one nut
      {"set 1: N 1000, g 1\nin-all N 1", "gggggg"},
      {"set 1: N\nin-all N 1", "------"},
      {"set 1: g -3, b -1, y", "gbgyyy"},  // g and b take turns until b is next, but used up
      {"sequence 1: set 2, colours\nsequence 2: g, b", "grbrgr"},
  };
  for (auto [sets, drawn] : cases) {
    Build(sets);
    EXPECT_EQ(Draw(6), drawn) << sets;
  }
}

TEST_F(GeneratorsTest, ANestedSetWeighsAsMuchAsItsEntries) {
  Build("set 1: set 2, y 10\nset 2: g 20, b 10");
  std::string drawn = Draw(2000);
  EXPECT_NEAR(std::ranges::count(drawn, 'g'), 1000, 90);
  EXPECT_NEAR(std::ranges::count(drawn, 'y'), 500, 90);
}

TEST_F(GeneratorsTest, ASetThatIsMissingOrContainsItselfIsLeftOut) {
  Build("sequence 1: set 2, y, set 2\nsequence 2: g, set 1", [](auto& sets) { sets.Drops[0].DropList[2].GroupID = 9; });
  EXPECT_EQ(Draw(4), "gygy");
  EXPECT_TRUE(TakeLogged("set 1, which contains it"));
  EXPECT_TRUE(TakeLogged("set 9, which does not exist"));
}

TEST_F(GeneratorsTest, HighlightsListOnlyDirectlyMarkedEntries) {
  Build("set 1: r/f2 shown, g, D shown, set 2\nset 2: N shown");
  std::vector<NodeType> shown;
  for (const NodeInitProp& kind : source->GetHighlightTypes()) shown.push_back(kind.Type);
  EXPECT_EQ(shown, (std::vector{NodeType::DropCollect, NodeType::FoodBag2}));
}

TEST_F(GeneratorsTest, GeneratorSuppliesCollectiblesUntilTargetIsMet) {
  StartLevel(R"(
    moves 200
    colours r g b y
    targets DropCollect 3
    set 1: D, colours
    generators 1
    pieces         ways
      . . . . .    . . . . .
      . . . . .    . . . . .
      . . . . .    . . . . .
      . . . . .    x x x x x
  )");
  EXPECT_TRUE(PlayToEnd());
  EXPECT_EQ(Board().GetNodeTypeCount(NodeType::DropCollect), 3);
}

TEST_F(GeneratorsTest, CollectiblesReachTargetRegionThroughUpperRegion) {
  StartLevel(R"(
    moves 300
    colours r g b y
    targets Red 3
    targets DropCollect 2
    set 1: D, colours
    generators 1
    pieces         ways         regions
      . . . . .    . . . . .    1 1 1 1 1
      . . . . .    . . . . .    1 1 1 1 1
      . . . . .    . . . . .    1 1 1 1 1
      . . . . .    . . . . .    2 2 2 2 2
      . . . . .    . . . . .    2 2 2 2 2
      . . . . .    x x x x x    2 2 2 2 2
  )");
  EXPECT_TRUE(PlayToEnd());
}

}  // namespace
