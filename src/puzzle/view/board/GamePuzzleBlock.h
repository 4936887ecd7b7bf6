#pragma once
#include "framework/CompBehaviourEx.h"
#include "puzzle/model/nodes/NodeKey.h"

class GamePuzzleNode;
class GamePuzzlePanBlock;

/// The view of a cell.
class GamePuzzleBlock : public CompBehaviourEx {
 public:
  /// Makes the piece's view, binds the two, and adds the key's layers.
  Ref<GamePuzzleNode> CreateGameNode(PuzzleNodeInstance& node, const NodeKey& key);
  /// The view alone, by the name of its template.
  static Ref<Transform> CreateGameNodeInternal(const std::string& name);
  /// Flashes the floor of the cell.
  void DoHighlight();

  Ref<PuzzleBlockInstance> BlockInstance;
  Ref<GamePuzzlePanBlock> PanBlock;  // none on silent views
  Vector2 Centre;                    // in the board's space: the same on every screen, so waits are worked out from it
};
