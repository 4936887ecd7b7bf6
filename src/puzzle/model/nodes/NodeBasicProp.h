#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/layers/PopableElementType.h"
#include "puzzle/model/pops/EliminateType.h"

/// The rules of one kind of piece.
struct NodeBasicProp {
  ::NodeType NodeType = ::NodeType::None;
  EliminateType PopMethod = EliminateType::None;  // what may hit it
  bool CanPopNeighBour = false;                   // its pop hits the neighbours
  EliminateType PopMethodTypeByNeighBour = EliminateType::None;
  bool CanMove = false;
  bool CanDrop = false;
  bool CanBlockPop = false;
  bool CanShuffle = false;
  PopableElementType PopableType = PopableElementType::Node;
  bool CanDropPop = false;
  float PopInterval = 0.2f;  // between two hits in one cell
};

class NodeBasicPropList : public DataAsset {
 public:
  std::vector<NodeBasicProp> props;
};
