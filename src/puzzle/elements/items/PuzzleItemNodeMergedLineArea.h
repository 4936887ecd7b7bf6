#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

class GamePuzzleNodeItemMergeLineArea;

/// A rocket merged with a bomb. Clears three rows, then three columns.
class PuzzleItemNodeMergedLineArea : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeMergedLineArea(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  /// Returns the start of one of the three lines of a direction, relative to the piece.
  static FastVector2Int LineStartOffset(PopPattern line, int index);

  void BindSceneNode(Ref<GamePuzzleNode> view) override;
  void TriggerItemPop() override;
  void PopHorizontal();
  void PopVertical();
  void GenerateDirPopGroup(PopPattern pattern);

 private:
  Ref<GamePuzzleNodeItemMergeLineArea> _gameNode;
  std::optional<int> _groupID;  // id that the pop groups of all lines share, so that they hit each cell only once
  PuzzleBlockInstance* _startPopBlock;
};
