#pragma once
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"

class GamePuzzleBlock;
class PuzzleBlockInstance;
class PuzzleNodeInstance;

class PuzzleSwitchHelper {
 public:
  /// Swaps the pieces of two cells in the model, but doesn't move their views. Each cell can be empty.
  static void SwitchRelation(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2);
  static void SwitchTwoNodes(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2, PuzzleNodeInstance* node1,
                             PuzzleNodeInstance* node2);
  /// Moves the piece in the model, but not its view.
  static void MoveOneNode(PuzzleBlockInstance* from, PuzzleBlockInstance* to, PuzzleNodeInstance* node);

  /// Returns the cell of the current board at this screen position, or null. Sets `localPos` to the position in the
  /// local space of the cells' layer.
  static Ref<GamePuzzleBlock> TransformPointToGameBlock(Vector2 screenPos, Vector2& localPos);
  /// Returns the position of the cell on the screen.
  static Vector2 TransformGameBlockToPoint(Ref<GamePuzzleBlock> block);

  /// True if the direction is horizontal or vertical.
  static bool IsCanSwitchDir(PuzzleDir dir);
  /// Returns PuzzleDir::None if the offset is neither horizontal nor vertical.
  static PuzzleDir ConvertPointToDir(FastVector2Int offset);
  /// True if any two cells can be swapped and stay swapped without a match.
  static bool IsFreeSwitchOn();
};
