#include "puzzle/elements/nodes/PuzzleNodePropBlocker.h"

PuzzleNodePropBlocker::PuzzleNodePropBlocker(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeInstance(key, block) {
  Value = NodeValue::None;
}

PopedResult PuzzleNodePropBlocker::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool) {
  PopedResult result = PuzzleNodeInstance::PopSelf(popMethod, source, false);
  result.Obstruct = result.popResult != PopResult::NotPop;
  return result;
}

bool PuzzleNodePropBlocker::CanMatch() const { return false; }
