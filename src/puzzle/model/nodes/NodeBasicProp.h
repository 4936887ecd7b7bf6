#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/layers/PopableElementType.h"
#include "puzzle/model/pops/EliminateType.h"

/// The rules for one type of piece.
struct NodeBasicProp {
  ::NodeType NodeType = ::NodeType::None;
  EliminateType PopMethod = EliminateType::None;  // types of hits that can damage the piece
  bool CanPopNeighBour = false;                   // hits its neighbours when it pops
  EliminateType PopMethodTypeByNeighBour = EliminateType::None;
  bool CanMove = false;
  bool CanDrop = false;
  bool CanBlockPop = false;
  bool CanShuffle = false;
  PopableElementType PopableType = PopableElementType::Node;
  bool CanDropPop = false;
  float PopInterval = 0.2f;  // minimum seconds between two hits in the same cell
};

class NodeBasicPropList : public DataAsset {
 public:
  std::vector<NodeBasicProp> props;
};
