/*
 * Ties a layer to its piece: the piece's current cell decides together with PuzzleState whether a
 * hit counts, and the piece's view gives the position.
 */
#include "puzzle/model/layers/NodePuzzleState.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

NodePuzzleState::NodePuzzleState(NodeState s, int l, PuzzleNodeInstance* owner) : PuzzleState(s, l), _owner(owner) {}

bool NodePuzzleState::CanPop(const PuzzlePoppingMethod& popMethod) const {
  const PuzzleBlockInstance* block = _owner->StayingBlock;
  // A piece outside any cell has no hit record to ask, so only a FinalPop can reach its layers.
  bool allowed = (block && block->LastPopInfo.CanPop(popMethod, *this)) ||
                 popMethod.PoppingGroup->GroupType() == PuzzlePopGroupType::FinalPop;
  return allowed && PuzzleState::CanPop(popMethod);
}

void NodePuzzleState::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float) {
  BindView(gamePuzzleState, *node.ParentBoard(), node.SceneNode->GetTransform()->Position());
}
