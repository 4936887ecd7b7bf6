#include "puzzle/elements/nodes/PuzzleNodePaint.h"

#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

PuzzleNodePaint::PuzzleNodePaint(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeInstance(key, block) {}

PopedResult PuzzleNodePaint::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  if (Value == NodeValue::None) {
    if (CanPop(popMethod, false) || forcePop) Fill(popMethod);
    return {PopResult::NotPop};
  }
  PopedResult result = PuzzleNodeInstance::PopSelf(popMethod, source, forcePop);
  if (result.popResult == PopResult::Destroy) {
    using enum PopableElementType;
    _parentBoard->GenerateNodePuzzleState(PaintDrop, _launchCount, SceneNode, {FoodBag, SurpriseBoxDrop}, {}, 0, 0);
  }
  return result;
}

void PuzzleNodePaint::Fill(PuzzlePoppingMethod& popMethod) {
  RecordHit(popMethod);
  Value = popMethod.Value;
  if (Value == NodeValue::None) Value = NodeFactory::GetRandomValue({}, _parentBoard->InitProp.List);
  if (Value == NodeValue::None) Value = NodeValue::Red;
  PopScene(*LevelStore::Make<PuzzlePoppingMethod>(0, Value, NodeType::None, EliminateType::None));
}
