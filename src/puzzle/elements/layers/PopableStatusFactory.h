#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/layers/PopableElementConfig.h"

class BlockPuzzleState;
class GamePuzzleState;
class NodePuzzleState;
class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// Makes layers and their views; none for a kind that does not belong on such an owner. The caller adds a layer to its
/// stack.
class PopableStatusFactory {
 public:
  static BlockPuzzleState* CreatePopable(const PopableElementConfig& config, PuzzleBlockInstance& block);
  static NodePuzzleState* CreatePopable(const PopableElementConfig& config, PuzzleNodeInstance& node);
  /// What launchers throw.
  static NodePuzzleState* CreatePopable(PopableElementType type, PuzzleNodeInstance& node);
  /// The name of its view. Empty for what has none of its own.
  static std::string TemplateOf(PopableElementType type, NodeValue colour);
  static Ref<GamePuzzleState> CreateGamePopable(PopableElementType type, NodeValue colour);
};
