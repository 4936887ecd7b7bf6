#pragma once
#include "engine/draw/particles/ParticleSystem.h"
#include "puzzle/model/NodeValue.h"

/// The colours of one particle system.
struct ColorConfig {
  Ref<SceneObject> obj;
  Colour color;
  Gradient gradient;
  Ref<ParticleSystem> system;  // that of obj, once it is known
};

struct NodeTypeColorConfig {
  NodeValue value = NodeValue::None;
  std::vector<ColorConfig> configs;
};

/// Tints an effect like the piece that it is played on.
class FivePopItemPopEffect : public Component {
 public:
  /// A colour without an entry changes nothing.
  void SetPopType(NodeValue value);

  std::vector<NodeTypeColorConfig> configs;
};
