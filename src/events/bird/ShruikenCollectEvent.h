#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/model/NodeType.h"

/// A special piece has gone off.
class ShruikenCollectEvent : public MarlowFramework::MarlowGameEvent {
 public:
  NodeType Type = NodeType::None;
  Ref<Transform> Src;  // where its energy flies from
};
