#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"

/// Type, colour and hit points of a piece.
struct NodeInitProp {
  NodeInitProp() = default;
  NodeInitProp(NodeType nodeType, NodeValue nodeValue, int hitPoint = 1)
      : Type(nodeType), Value(nodeValue), HitPoint(hitPoint) {}

  bool operator==(const NodeInitProp& other) const = default;
  bool Equals(const NodeInitProp& other) const { return *this == other; }
  int GetHashCode() const { return static_cast<int>(Type) + static_cast<int>(Value) * 54 + HitPoint * 324; }
  void Copy(const NodeInitProp& from) { *this = from; }
  void Reset() { *this = {}; }
  NodeInitProp Clone() const { return *this; }
  /// True if the colour is picked at random, the same for all cells of a preset group.
  bool IsPreset() const { return Type == NodeType::Preset; }
  /// True if type and colour are fixed. False if one of them still has to be picked at random.
  bool IsSpecified() const {
    bool coloured = Type == NodeType::Normal || Type == NodeType::DiscolorBall || Type == NodeType::JigsawPiece;
    return !IsPreset() && !(coloured && Value == NodeValue::None);
  }

  NodeType Type = NodeType::Normal;
  NodeValue Value = NodeValue::None;
  int HitPoint = 1;
};

/// The number of pieces of each colour that have been placed while a board is filled at the start.
using PlacedColours = Table<NodeValue, int>;
