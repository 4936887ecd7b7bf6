/*
 * Compares a new hit with the last recorded one, by time and by pop group, with separate records
 * for the piece and the layers. Before the first record, the start time of minus infinity passes
 * the interval test.
 */
#include "puzzle/model/board/PuzzleBlockLastPopInfoHolder.h"

#include "framework/timers/PuzzleTimer.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

namespace {
constexpr float LayerPopInterval = 0.2f;
}

void PuzzleBlockLastPopInfoHolder::RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance&) {
  _lastNodePopTime = PuzzleTimer::time();
  _lastNodePopGroupID = popMethod.PoppingGroup->ID();
}

void PuzzleBlockLastPopInfoHolder::RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleState&) {
  _lastStatePopTime = PuzzleTimer::time();
  _lastStatePopGroupID = _lastNodePopGroupID = popMethod.PoppingGroup->ID();
}

bool PuzzleBlockLastPopInfoHolder::CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance& node) const {
  return PuzzleTimer::time() >= _lastNodePopTime + node.BasicProp.PopInterval &&
         _lastNodePopGroupID != popMethod.PoppingGroup->ID();
}

bool PuzzleBlockLastPopInfoHolder::CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleState&) const {
  // After a layer hit at 10.0 seconds, another group is refused at 10.1 and accepted at 10.3.
  return PuzzleTimer::time() >= _lastStatePopTime + LayerPopInterval &&
         _lastStatePopGroupID != popMethod.PoppingGroup->ID();
}
