#pragma once
#include "engine/core/Always.h"
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

class ActiveFoamNodeManager;
class GamePuzzleNode;
class GeneralCollectCountIncreaseEvent;
class PuzzleBoard;

/// The list of all pieces on a board. Pieces that are registered or unregistered are only added or removed at the start
/// of the next Update().
class PuzzleNodeHolder : public Tracked {
 public:
  PuzzleNodeHolder();

  PROPERTY Always<ActiveFoamNodeManager> FoamManager() const { return _foamManager; }
  PROPERTY const NodeList& Nodes() const { return _nodes; }
  void RegisterNode(PuzzleNodeInstance& node);
  void UnRegisterNode(PuzzleNodeInstance& node);
  void Update(float deltaTime);
  /// Draws falling pieces at a position between two simulation steps. `undrawnShare` is the part of the last step, from
  /// 0 to 1, that is not shown yet.
  void InterpolateFalls(float undrawnShare);
  /// Only starts to listen for events.
  void Start();
  /// Only stops listening for events. The pieces stay.
  void Destroy();
  /// Puts each view into its layer of the board, and joins the parts of large pieces that cover several cells.
  void InitNodeView(PuzzleBoard& board);
  /// Counts the foam. Returns true if it must spread now. Call this once in each turn.
  bool CheckExpand(PuzzleBoard& board);
  /// Spreads the foam into one more cell, even if CheckExpand() has returned false.
  void UpdateExpanding(PuzzleBoard& board);
  /// Returns the colours of the normal pieces on the board, in the order in which they first occur.
  std::vector<NodeValue> GetActiveNodeValues() const;
  /// Returns the views of all rainbow balls.
  const std::vector<Ref<GamePuzzleNode>>& GetActiveNodeItemAll() const;
  /// Returns the normal pieces that are idle and not covered, in the order of their cells.
  NodeList GetActiveNormalNode(const PuzzleBoard& board) const;

 private:
  void OnCollectCountIncrease(const GeneralCollectCountIncreaseEvent& e);

  NodeList _pendingAddList;
  NodeList _pendingRemoveList;
  NodeList _nodes;
  /// Result of GetActiveNodeItemAll(). A member, so that its memory is reused: the function is called again and again
  /// while the board is idle.
  mutable std::vector<Ref<GamePuzzleNode>> _itemAlls;
  ActiveFoamNodeManager* _foamManager;
};
