/*
 * Checks that a list of layers keeps its order and one layer per type, that two lists can be
 * walked as one, and that a tap gets down to the lowest layer of a cell.
 */
#include "puzzle/model/layers/IPoppableList.h"

#include "puzzle/Level.h"
#include "puzzle/model/LevelStore.h"

namespace {

using enum PopableElementType;

struct Layer : IPoppable {
  explicit Layer(PopableElementType type) : type(type) {}
  PopableElementType PopableType() const override { return type; }
  PopedResult PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) override { return {}; }
  PopableElementType type;
};

struct Ear : Layer {
  using Layer::Layer;
  InfluenceParam Influence(const InfluenceParam& influence) override {
    heard = influence.InfluType;
    return influence;
  }
  InfluenceType heard = InfluenceType::None;
};

using PoppableInfluenceTest = LevelTest;

}  // namespace

TEST(IPoppableListTest, ListKeepsOneLayerPerTypeSortedFromTop) {
  Layer ice(Ice), jelly(Jelly), chain(Chain), otherChain(Chain), piece(Node),
      unknown(static_cast<PopableElementType>(99));
  IPoppableList cell, other;
  for (Layer* layer : {&ice, &unknown, &chain}) EXPECT_TRUE(cell.Add(layer));
  EXPECT_FALSE(cell.Add(&otherChain) || cell.Add(nullptr));
  // The unknown type 99 counts as NoHidden and goes to the bottom.
  EXPECT_TRUE(cell.Contains(NoHidden));
  for (Layer* layer : {&piece, &otherChain, &jelly}) other.Add(layer);

  std::vector<IPoppable*> walked;
  for (TwoSetPoppableList both(&cell, &other); IPoppable* layer = both.MoveNext();) walked.push_back(layer);
  // On equal types the first list goes first, so its chain comes before the other chain.
  EXPECT_EQ(walked, std::vector<IPoppable*>({&jelly, &chain, &otherChain, &piece, &ice, &unknown}));

  // AddRange skips otherChain, because cell already has a chain.
  cell.AddRange(other);
  cell.Remove(&ice);
  EXPECT_EQ(cell.Layers(), std::vector<IPoppable*>({&jelly, &chain, &piece, &unknown}));
}

TEST_F(PoppableInfluenceTest, ATapReachesTheLowestLayerOfACell) {
  OpenWithoutRefill("pieces  layers\n  _ .   gz1 .\n  . .   .   .");
  // The ear lies at the bottom, so it hears the click only if the layers above it pass the
  // influence on.
  Ear* ear = LevelStore::Make<Ear>(NoHidden);
  Cell(1, 2).PuzzleStatuses.Add(ear);
  PoppableInfluenceManager::DoInfluence(Cell(1, 2), {.InfluType = InfluenceType::Click});
  EXPECT_EQ(ear->heard, InfluenceType::Click);
}
