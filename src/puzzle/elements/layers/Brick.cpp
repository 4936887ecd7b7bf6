#include "puzzle/elements/layers/Brick.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/view/layers/GamePuzzleState.h"

Brick::Brick(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, 1, owner), _brickDirNum(l) {
  if (l & 1) brickDir.push_back(PuzzleDir::Down);
  if (l & 2) brickDir.push_back(PuzzleDir::Left);
}

void Brick::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  if (SceneState) SceneState->Reset(_brickDirNum);
}

PopedResult Brick::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool) {
  if (popMethod.PoppingGroup->GroupType() == PuzzlePopGroupType::FinalPop) {
    brickDir.clear();
  } else {
    if (popMethod.IsPopingNeighbour && !CanPopByNeighbour(popMethod)) return {PopResult::NotPop};
    bool broke =
        popMethod.IsItemPoping() && std::erase_if(brickDir, [&](PuzzleDir wall) { return Breaks(wall, popMethod); });
    if (!broke) return {PopResult::NotDestroy};
  }
  if (SceneState) SceneState->Pop(ConvertFromDirToInt(brickDir), nullptr);
  return {brickDir.empty() ? PopResult::Destroy : PopResult::NotDestroy};
}

bool Brick::Breaks(PuzzleDir wall, const PuzzlePoppingMethod& popMethod) const {
  PuzzleNodeInstance* node = _owner->StayingNode;
  bool lineEndsHere = node && node->PopableType() == PopableElementType::Cookie;
  if (lineEndsHere && PuzzleDirUtility::PatternToOrientation(popMethod.Pat) == wall) return false;
  PuzzleBlockInstance* behind = _owner->GetCoordNeighbour(wall);
  return std::ranges::any_of(popMethod.PoppingGroup->BlockInfo().GetPopBlockListItor(), [&](const PopBlockList& step) {
    return std::ranges::count(step.DirectPopList, behind) > 0;
  });
}

bool Brick::CanSwitchInDirection(PuzzleDir dir) const { return std::ranges::count(brickDir, dir) == 0; }

int Brick::ConvertFromDirToInt(const std::vector<PuzzleDir>& dirs) {
  return (std::ranges::count(dirs, PuzzleDir::Down) ? 1 : 0) + (std::ranges::count(dirs, PuzzleDir::Left) ? 2 : 0);
}
