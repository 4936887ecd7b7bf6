#pragma once
#include "engine/core/Always.h"
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

class ActiveFoamNodeManager;
class GamePuzzleNode;
class GeneralCollectCountIncreaseEvent;
class PuzzleBoard;

/// The live pieces of a board. Who comes or goes during a frame does so at the start of the next update.
class PuzzleNodeHolder : public Tracked {
 public:
  PuzzleNodeHolder();

  PROPERTY Always<ActiveFoamNodeManager> FoamManager() const { return _foamManager; }
  PROPERTY const NodeList& Nodes() const { return _nodes; }
  void RegisterNode(PuzzleNodeInstance& node);
  void UnRegisterNode(PuzzleNodeInstance& node);
  void Update(float deltaTime);
  /// Without that share of the last step.
  void ShowFalls(float undrawn);
  void Start();
  void Destroy();
  /// Also joins the parts of pieces that cover several cells.
  void InitNodeView(PuzzleBoard& board);
  bool CheckExpand(PuzzleBoard& board);
  void UpdateExpanding(PuzzleBoard& board);
  /// The colours of the plain pieces, in order of first occurrence.
  std::vector<NodeValue> GetActiveNodeValues() const;
  /// The views of the colour-all pieces.
  const std::vector<Ref<GamePuzzleNode>>& GetActiveNodeItemAll() const;
  /// Plain, resting and uncovered, in cell order.
  NodeList GetActiveNormalNode(const PuzzleBoard& board) const;

 private:
  void OnCollectCountIncrease(const GeneralCollectCountIncreaseEvent& e);

  NodeList _pendingAddList;
  NodeList _pendingRemoveList;
  NodeList _nodes;
  mutable std::vector<Ref<GamePuzzleNode>> _itemAlls;  // kept, for they are asked for while the board rests
  ActiveFoamNodeManager* _foamManager;
};
