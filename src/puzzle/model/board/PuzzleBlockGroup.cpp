/*
 * Averages the view positions of a group's cells; an empty group returns the untouched sum instead
 * of dividing.
 */
#include "puzzle/model/board/PuzzleBlockGroup.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

Vector3 PuzzleBlockGroup::MiddlePosition() const {
  Vector3 sum;
  for (const PuzzleBlockInstance* member : Members) sum += member->SceneBlock->GetTransform()->Position();
  return Members.empty() ? sum : sum / Members.size();
}
