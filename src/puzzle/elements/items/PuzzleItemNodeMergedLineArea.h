#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

class GamePuzzleNodeItemMergeLineArea;

/// A rocket and a bomb: three rows, then three columns.
class PuzzleItemNodeMergedLineArea : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeMergedLineArea(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  /// Where, seen from the piece, one of the three lines of a direction starts.
  static FastVector2Int LineOffset(PopPattern line, int index);

  void BindSceneNode(Ref<GamePuzzleNode> view) override;
  void TriggerItemPop() override;
  void PopHorizontal();
  void PopVertical();
  void GenerateDirPopGroup(PopPattern pattern);

 private:
  Ref<GamePuzzleNodeItemMergeLineArea> _gameNode;
  std::optional<int> _groupID;  // of all twelve lines
  PuzzleBlockInstance* _startPopBlock;
};
