#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/layers/PopableElementConfig.h"
#include "puzzle/model/nodes/NodeInitProp.h"

/// A request to make a piece.
struct NodeKey {
  static constexpr const char* LocalEffName = "LocalEff";

  NodeKey() = default;
  NodeKey(NodeType type, NodeValue value) : Prop(type, value) {}
  explicit NodeKey(const NodeInitProp& prop) : Prop(prop) {}
  void AddPopables(const std::vector<PopableElementConfig>& configs) {
    nodePopables.insert(nodePopables.end(), configs.begin(), configs.end());
  }

  NodeInitProp Prop;
  NodeList SourceNodes;  // what it is made from
  Link<PuzzleBlockInstance> ExecuteBlock;
  bool Force = false;  // the piece that stands in the cell goes first
  std::string GeneratingEff;
  std::vector<PopableElementConfig> nodePopables;
  Ref<Tracked> ExtraNodeProp;  // for scripts
};
