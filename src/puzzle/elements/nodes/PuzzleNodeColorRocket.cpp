/*
 * Collects the colours of the cell's drop set and strikes them off as hits arrive. PostRefresh
 * fills the list and updates the view. PopSelf then removes a colour, reports it to the level's
 * target, and leaves the damage to the base class.
 */
#include "puzzle/elements/nodes/PuzzleNodeColorRocket.h"

#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/turn/PuzzleSceneInstance.h"
#include "puzzle/view/nodes/GamePuzzleNodeColorRocket.h"

PuzzleNodeColorRocket::PuzzleNodeColorRocket(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeBasic(key, block) {}

void PuzzleNodeColorRocket::PostRefresh() {
  PuzzleNodeBasic::PostRefresh();
  InitColors();
  RefreshView();
}

// Starts from an empty list, so a second call brings back colours that were already removed.
// Without a drop set the list stays empty.
void PuzzleNodeColorRocket::InitColors() {
  ColorList.clear();
  const LevelData::DropSetConfig* set = StayingBlock->NodeGenerator->DropConfig();
  if (!set) return;
  for (const LevelData::DropSetTypeData& entry : set->DropList) ColorList.push_back(entry.ProbilityData.Prop.Value);
}

PopedResult PuzzleNodeColorRocket::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  if (!CanPop(popMethod, false) && !forcePop) return {PopResult::NotPop};
  NodeValue colour = popMethod.Value != NodeValue::None ? popMethod.Value : RandomRemainingColor();
  // If the piece has hit points but no colours left, a hit without a colour damages it like an ordinary blocker.
  if (colour != NodeValue::None) {
    auto carried = std::ranges::find(ColorList, colour);
    // A colour that isn't in the list, or is already used up, does no damage either.
    if (carried == ColorList.end()) return {PopResult::NotPop};
    *carried = NodeValue::None;
    // Each removed colour counts as one. If the list is A, B, A, a hit with A leaves None, B, A,
    // so a second hit with A still works and a third does not.
    _parentBoard->Parent()->NotifyTargetAdded(GameTargetType::ColorRocket, -1);
    RefreshView();
  }
  return PuzzleNodeBasic::PopSelf(popMethod, source, forcePop);
}

// Removed colours are filtered out of a copy first, so they can't be drawn, and ColorList keeps
// its positions. The random generator is only used if a colour is left.
NodeValue PuzzleNodeColorRocket::RandomRemainingColor() const {
  std::vector<NodeValue> left = ColorList;
  std::erase(left, NodeValue::None);
  return left.empty() ? NodeValue::None : left[LevelRandom::Get().NextInt(0, static_cast<int>(left.size()))];
}

void PuzzleNodeColorRocket::RefreshView() {
  if (auto view = SceneNode.As<GamePuzzleNodeColorRocket>()) view->RefreshColors();
}
