#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/model/NodeType.h"

/// Sent when a special piece has gone off, so that the bird collects its energy.
class ShruikenCollectEvent : public MarlowFramework::MarlowGameEvent {
 public:
  NodeType Type = NodeType::None;
  Ref<Transform> Src;  // where the energy starts to fly; may be null
};
