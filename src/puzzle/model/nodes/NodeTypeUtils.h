#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/BlockList.h"

class NodeTypeHelper {
 public:
  /// Compares two types. HV1 is equal to both H1 and V1.
  static bool NodeTypeEqual(NodeType left, NodeType right);

  /// The special pieces, from weakest to strongest.
  static inline const std::vector<NodeType> ItemTypeSortingOrder = {NodeType::Cross, NodeType::H1,  NodeType::V1,
                                                                    NodeType::Area3, NodeType::All, NodeType::SuperGun};
};

class NodeTypeUtils {
 public:
  /// Returns the combination of the two strongest pieces in `all`. Returns None if they can't be combined or `baseNode`
  /// is not a special piece.
  static NodeType TryMergeToItem(const PuzzleNodeInstance& baseNode, const NodeList& all);
  /// Returns `sourceType`. But with `randomHV`, returns H1 or V1 at random instead of HV1.
  static NodeType GetNodeChangeType(NodeType sourceType, bool randomHV);
};
