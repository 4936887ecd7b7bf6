#include "puzzle/model/shapes/MatchHelper.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

std::optional<NodeValue> MatchHelper::GetMatchableColour(FastVector2Int point, PuzzleBoard& board, bool needActive) {
  PuzzleBlockInstance* block = board.GetBlock(point);
  if (!block || !block->IsSceneBlock() || (needActive && !block->IsCurrentBlock())) return {};
  PuzzleNodeInstance* node = block->StayingNode;
  if (!node || !node->IsNormalNode() || !block->CanAllStatusCanMatch()) return {};
  return node->Value;
}

bool MatchHelper::IsCanMatch(FastVector2Int point1, FastVector2Int point2, PuzzleBoard& board, bool needActive) {
  auto colour = GetMatchableColour(point1, board, needActive);
  return colour && colour == GetMatchableColour(point2, board, needActive);
}

bool MatchHelper::IsCanMoveBlock(FastVector2Int point, PuzzleBoard& board) {
  PuzzleBlockInstance* block = board.GetBlock(point);
  if (!block || !block->IsSceneBlock() || !block->CanAllPopableSwitch()) return false;
  PuzzleNodeInstance* node = block->StayingNode;
  return !node || (node->CanAllPopableSwitch() && node->BasicProp.CanMove);
}

bool MatchHelper::IsLegalBlock(FastVector2Int point, PuzzleBoard& board) {
  PuzzleBlockInstance* block = board.GetBlock(point);
  if (!block || !block->IsActiveSceneBlock() || !block->CanAllStatusCanMatch()) return false;
  // While a board is filled at the start, no piece is idle yet. So CanMove() is false, and this function returns false
  // for every occupied cell. The start boards of the levels depend on this result.
  return !block->StayingNode || block->StayingNode->CanMove();
}

bool MatchHelper::IsNormalNode(FastVector2Int point, PuzzleBoard& board) {
  PuzzleNodeInstance* node = board.GetNodeIn(point);
  return node && node->IsNormalNode();
}
