#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"

/// What a piece is.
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
  bool IsPreset() const { return Type == NodeType::Preset; }
  /// Nothing about it is left to be drawn.
  bool IsSpecified() const {
    bool coloured = Type == NodeType::Normal || Type == NodeType::DiscolorBall || Type == NodeType::JigsawPiece;
    return !IsPreset() && !(coloured && Value == NodeValue::None);
  }

  NodeType Type = NodeType::Normal;
  NodeValue Value = NodeValue::None;
  int HitPoint = 1;
};

/// How many pieces of each colour the start fill has placed.
using PlacedColours = Table<NodeValue, int>;
