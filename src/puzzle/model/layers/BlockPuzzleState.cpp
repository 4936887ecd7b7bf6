/*
 * Ties a layer to the cell that owns it. A hit must pass both the checks of PuzzleState and the
 * hit record of the cell. The owner also supplies the coordinates, the type of the piece in the
 * cell and the position at which the view is placed.
 */
#include "puzzle/model/layers/BlockPuzzleState.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

BlockPuzzleState::BlockPuzzleState(NodeState s, int l, PuzzleBlockInstance* owner) : PuzzleState(s, l), _owner(owner) {}

// Needs an owner. FinalPop and WallPaper groups get past the cell's LastPopInfo, but not past
// PuzzleState::CanPop, which still refuses the group that hit this layer last.
bool BlockPuzzleState::CanPop(const PuzzlePoppingMethod& popMethod) const {
  PuzzlePopGroupType group = popMethod.PoppingGroup->GroupType();
  bool allowed = _owner->LastPopInfo.CanPop(popMethod, *this) || group == PuzzlePopGroupType::FinalPop ||
                 group == PuzzlePopGroupType::WallPaper;
  return PuzzleState::CanPop(popMethod) && allowed;
}

NodeType BlockPuzzleState::GetOwnerType() const {
  return _owner && _owner->StayingNode ? _owner->StayingNode->BasicProp.NodeType : NodeType::None;
}

FastVector2Int BlockPuzzleState::GetOwnerCoord() const { return _owner ? _owner->Coord : FastVector2Int::Zero; }

void BlockPuzzleState::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool) {
  BindView(gamePuzzleState, *block.ParentBoard(), block.SceneBlock->GetTransform()->Position());
}

NoHidden::NoHidden(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

PopedResult NoHidden::PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) { return {PopResult::NotPop}; }

void NoHidden::InitGameState(Ref<GamePuzzleState>, PuzzleBlockInstance&, bool) {}
