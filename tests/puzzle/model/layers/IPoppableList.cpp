#include "puzzle/model/layers/IPoppableList.h"

namespace {

using enum PopableElementType;

struct Layer : IPoppable {
  explicit Layer(PopableElementType type) : type(type) {}
  PopableElementType PopableType() const override { return type; }
  PopedResult PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) override { return {}; }
  PopableElementType type;
};

}  // namespace

TEST(IPoppableListTest, HoldsOneLayerAKindAndIsWalkedFromTheTop) {
  Layer ice(Ice), jelly(Jelly), chain(Chain), otherChain(Chain), piece(Node),
      unknown(static_cast<PopableElementType>(99));
  IPoppableList cell, other;
  for (Layer* layer : {&ice, &unknown, &chain}) EXPECT_TRUE(cell.Add(layer));
  EXPECT_FALSE(cell.Add(&otherChain) || cell.Add(nullptr));
  EXPECT_TRUE(cell.Contains(NoHidden));
  for (Layer* layer : {&piece, &otherChain, &jelly}) other.Add(layer);

  std::vector<IPoppable*> walked;
  for (TwoSetPoppableList both(&cell, &other); IPoppable* layer = both.MoveNext();) walked.push_back(layer);
  EXPECT_EQ(walked, std::vector<IPoppable*>({&jelly, &chain, &otherChain, &piece, &ice, &unknown}));

  cell.AddRange(other);
  cell.Remove(&ice);
  EXPECT_EQ(cell.Layers(), std::vector<IPoppable*>({&jelly, &chain, &piece, &unknown}));
}
