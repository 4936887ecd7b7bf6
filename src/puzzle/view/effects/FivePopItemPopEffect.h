#pragma once
#include "engine/draw/particles/ParticleSystem.h"
#include "puzzle/model/NodeValue.h"

/// The colours of one particle system.
struct ColorConfig {
  Ref<SceneObject> obj;
  Colour color;
  Gradient gradient;
  Ref<ParticleSystem> system;  // the ParticleSystem of `obj`; set on first use
};

struct NodeTypeColorConfig {
  NodeValue value = NodeValue::None;
  std::vector<ColorConfig> configs;
};

/// Gives an effect the colour of the piece on which it is played.
class FivePopItemPopEffect : public Component {
 public:
  /// Sets the colours for a piece of this colour. Does nothing if `configs` has no entry for it.
  void SetPopType(NodeValue value);

  std::vector<NodeTypeColorConfig> configs;
};
