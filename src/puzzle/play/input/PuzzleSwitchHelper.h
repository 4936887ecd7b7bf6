#pragma once
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"

class GamePuzzleBlock;
class PuzzleBlockInstance;
class PuzzleNodeInstance;

class PuzzleSwitchHelper {
 public:
  /// Exchanges what stands in two cells, in the model only. One or both may be empty.
  static void SwitchRelation(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2);
  static void SwitchTwoNodes(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2, PuzzleNodeInstance* node1,
                             PuzzleNodeInstance* node2);
  static void MoveOneNode(PuzzleBlockInstance* from, PuzzleBlockInstance* to, PuzzleNodeInstance* node);

  /// The cell of the current board under a point of the screen, and that point in the layer of cells.
  static Ref<GamePuzzleBlock> TransformPointToGameBlock(Vector2 screenPos, Vector2& localPos);
  static Vector2 TransformGameBlockToPoint(Ref<GamePuzzleBlock> block);

  static bool IsCanSwitchDir(PuzzleDir dir);
  /// None for an offset that is not along one axis.
  static PuzzleDir ConvertPointToDir(FastVector2Int offset);
  /// Any two cells swap, and stay so without a match.
  static bool IsFreeSwitch();
};
