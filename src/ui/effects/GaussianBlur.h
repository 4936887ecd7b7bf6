#pragma once
#include "ui/effects/PostEffectsBase.h"

/// Blurs the picture of its camera, at a lower resolution.
class GaussianBlur : public PostEffectsBase {
 public:
  void ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) override;

  Asset<Shader> gaussianBlurShader;
  int iterations = 3;
  float blurSpread = 0.6f;
  int downSample = 2;

 private:
  Asset<Material> gaussianBlurMaterial;
};
