#pragma once
#include "engine/draw/CameraEffects.h"

namespace engine {
class Material;
}

/// Base class of image effects that draw with a material, which they create from a shader.
class PostEffectsBase : public ImageEffect {
 public:
  /// Returns `material` if it uses this shader, otherwise a new material. Returns null if the device doesn't support
  /// the shader.
  static Asset<Material> CheckShaderAndCreateMaterial(Asset<Shader> shader, Asset<Material> material);

 protected:
  void OnFirstFrame() override;
};
