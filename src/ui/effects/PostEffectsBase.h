#pragma once
#include "engine/draw/CameraEffects.h"

namespace engine {
class Material;
}

/// An image effect that draws with a material made from its shader.
class PostEffectsBase : public ImageEffect {
 public:
  /// The given material while it fits the shader, else a new one; none when the shader cannot be used.
  static Asset<Material> CheckShaderAndCreateMaterial(Asset<Shader> shader, Asset<Material> material);

 protected:
  void OnFirstFrame() override;
};
