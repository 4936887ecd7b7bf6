#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/layers/PopableElementConfig.h"
#include "puzzle/model/nodes/NodeInitProp.h"

/// A request to create a piece.
struct NodeKey {
  static constexpr const char* LocalEffName = "LocalEff";

  NodeKey() = default;
  NodeKey(NodeType type, NodeValue value) : Prop(type, value) {}
  explicit NodeKey(const NodeInitProp& prop) : Prop(prop) {}
  void AddPopables(const std::vector<PopableElementConfig>& configs) {
    nodePopables.insert(nodePopables.end(), configs.begin(), configs.end());
  }

  NodeInitProp Prop;
  NodeList SourceNodes;  // pieces that are merged into the new one
  Link<PuzzleBlockInstance> ExecuteBlock;
  bool Force = false;  // replaces the piece that is in the cell
  std::string GeneratingEff;
  std::vector<PopableElementConfig> nodePopables;
  Ref<Tracked> ExtraNodeProp;  // additional data, only used by scripts
};
