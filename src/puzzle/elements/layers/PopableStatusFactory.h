#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/layers/PopableElementConfig.h"

class BlockPuzzleState;
class GamePuzzleState;
class NodePuzzleState;
class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// Creates layers and their views. Returns null if the cell or piece can't have this kind of layer. The caller must add
/// the new layer to the PuzzleStatuses of the cell or piece.
class PopableStatusFactory {
 public:
  static BlockPuzzleState* CreatePopable(const PopableElementConfig& config, PuzzleBlockInstance& block);
  static NodePuzzleState* CreatePopable(const PopableElementConfig& config, PuzzleNodeInstance& node);
  /// Creates the layers that launchers throw.
  static NodePuzzleState* CreatePopable(PopableElementType type, PuzzleNodeInstance& node);
  /// Returns the name of the view's prefab, or an empty text for layers without a view.
  static std::string PrefabNameOf(PopableElementType type, NodeValue colour);
  /// Creates the view of a layer, not the layer itself.
  static Ref<GamePuzzleState> CreateGamePopable(PopableElementType type, NodeValue colour);
};
