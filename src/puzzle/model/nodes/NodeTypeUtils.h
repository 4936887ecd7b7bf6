#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/BlockList.h"

class NodeTypeHelper {
 public:
  /// HV1 stands for both lines.
  static bool NodeTypeEqual(NodeType left, NodeType right);

  /// The weakest first.
  static inline const std::vector<NodeType> ItemTypeSortingOrder = {NodeType::Cross, NodeType::H1,  NodeType::V1,
                                                                    NodeType::Area3, NodeType::All, NodeType::SuperGun};
};

class NodeTypeUtils {
 public:
  /// What the two strongest of all become together; None when they do not merge.
  static NodeType TryMergeToItem(const PuzzleNodeInstance& baseNode, const NodeList& all);
  static NodeType GetNodeChangeType(NodeType sourceType, bool randomHV);
};
