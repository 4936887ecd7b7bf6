/*
 * Works out how far a hit gets through the layers of a cell. Sets of layer types are bit masks,
 * and ShieldTable lists which types a layer protects after each outcome of the hit on it.
 * PopRuleOne() combines the table with the outcomes stored in the PuzzlePoppingMethod, so the
 * caller has to go through the layers in order and record each outcome with HadPop() before it
 * asks about the next. HitsAnything() does this as a trial, without damage.
 */
#include "puzzle/model/pops/PopingHelper.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

namespace {

using enum PopableElementType;
using Kinds = uint32_t;  // one bit per PopableElementType

constexpr Kinds Of(std::initializer_list<PopableElementType> types) {
  Kinds kinds = 0;
  // The mask has 32 bits, so the value of each type must be from 0 to 31. A larger shift is
  // undefined.
  for (PopableElementType type : types) kinds |= 1u << static_cast<int>(type);
  return kinds;
}

// The range is tested first, so that a value below None or from Count on never reaches the shift.
constexpr bool Has(Kinds kinds, PopableElementType type) { return type >= None && type < Count && kinds & Of({type}); }

constexpr Kinds IsNodeSet = Of({Node, Box, Cookie, Cracker, PaintBox});
// This also sets bits that belong to no type. They have no effect, because Has() refuses values
// from Count on.
constexpr Kinds Everything = ~Of({NoHidden});
constexpr Kinds Ices = Of({Ice, SpreadingIce});
constexpr Kinds Floor = Ices | Of({Grass});
constexpr Kinds Drops = Of({WaterDrop, WaterDrop2});
constexpr Kinds Caged = Ices | Of({Node, Box, Cookie, Launcher, PaintBox});

// A hit does no damage to these layers themselves. They disappear together with something else: hidden objects with the
// ice above them, drops with their piece.
constexpr Kinds UndamagedLayers =
    Drops | Of({Block, Grass, Brick, Hidden, NoHidden, JigsawBoard, PaintDrop, SurpriseBoxDrop});

struct Shield {
  PopableElementType popped;
  Kinds afterDestroy, afterNotDestroy, afterNotPop;
};

// Read a row as: after this outcome for the first type, the hit can't reach the types in the set.
// In the row of Node, a destroyed piece protects nothing, but a piece that survives protects both
// kinds of drops. The row of Ice keeps Hidden out of reach until the ice is destroyed.
constexpr Shield ShieldTable[] = {
    {JigsawBoard, Everything, 0, Everything},
    {WallPaper, Everything, 0, Everything},
    {Jelly, Caged | Of({Cracker, Chain}), Caged | Drops | Of({Grass, Chain}),
     Caged | Drops | Of({Grass, Cracker, Chain})},
    {Chain, Caged | Drops | Of({Cracker}), Caged | Drops | Of({Grass}), Caged | Drops | Of({Grass, Cracker})},
    {FoodBag, Caged | Drops | Of({Cracker}), Caged | Drops | Of({Grass}), Caged | Drops | Of({Grass, Cracker})},
    {Cookie, Floor | Of({WaterDrop2}), Floor | Of({WaterDrop2}), Floor | Of({WaterDrop2})},
    {Box, Floor, Floor | Of({Node, PaintBox, WaterDrop2}), Floor | Of({WaterDrop2})},
    {Snowman, Floor | Of({Node, PaintBox}), Floor | Of({Node, PaintBox}), Floor | Of({Node, PaintBox})},
    {Cracker, Of({Grass}), Floor | Of({Node, PaintBox}), Of({Grass})},
    {PaintBox, Ices, Floor | Drops, Floor | Drops},
    {Node, 0, Drops, Drops},
    {Ice, 0, Of({Hidden}), Of({Hidden})},
};

Kinds ShieldedLayersAfter(const Shield& shield, PopResult result) {
  switch (result) {
    case PopResult::Destroy:
      return shield.afterDestroy;
    case PopResult::NotDestroy:
      return shield.afterNotDestroy;
    case PopResult::NotPop:
      return shield.afterNotPop;
    // Other outcomes, such as NotAppear, protect nothing.
    default:
      return 0;
  }
}

}  // namespace

bool PopingHelper::CanPopWithPopMethod(const PuzzlePoppingMethod& poppingMethod, PopableElementType type) {
  return PopRuleOne(poppingMethod, type);
}

bool PopingHelper::PopRuleOne(const PuzzlePoppingMethod& poppingMethod, PopableElementType type) {
  // Rows work independently, and one row that protects the type is enough to stop the hit.
  return std::ranges::none_of(ShieldTable, [&](const Shield& shield) {
    return Has(ShieldedLayersAfter(shield, poppingMethod.GetPopResult(shield.popped)), type);
  });
}

bool PopingHelper::IsNode(PopableElementType type) { return Has(IsNodeSet, type); }

int PopingHelper::GetTypePriorityListIndex(PopableElementType type) { return SlotOf(type); }

bool PopingHelper::HitsAnything(const PuzzleBlockInstance& block, EliminateType type) {
  const PuzzleNodeInstance* node = block.StayingNode;
  PuzzlePoppingMethod hit;
  TwoSetPoppableList layers(node ? &node->PuzzleStatuses : nullptr, &block.PuzzleStatuses);
  while (const IPoppable* layer = layers.MoveNext()) {
    const PopableElementType kind = layer->PopableType();
    if (!PopRuleOne(hit, kind)) continue;
    // The piece itself decides by the type of the hit. Any other layer counts unless it is in
    // UndamagedLayers, so a cell with nothing but Grass gives false.
    if (layer == node ? node->CanBeHitBy(type) : !Has(UndamagedLayers, kind)) return true;
    // The trial assumes that a layer which doesn't react stays in place, so the layers after it
    // are judged by the afterNotPop sets.
    hit.HadPop(kind, PopResult::NotPop);
  }
  return false;
}
