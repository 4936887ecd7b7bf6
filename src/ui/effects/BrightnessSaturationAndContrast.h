#pragma once
#include "ui/effects/PostEffectsBase.h"

/// Changes the brightness, saturation and contrast of its camera's picture. The value 1 changes nothing.
class BrightnessSaturationAndContrast : public PostEffectsBase {
 public:
  void ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) override;
  /// Changes the contrast to `target` within `duration` seconds. Enables the effect, and disables it again at the end
  /// if `target` is 1.
  void DOContrast(float target, float duration);

  Asset<Shader> briSatConShader;
  float brightness = 1;
  float saturation = 1;
  float contrast = 1;

 protected:
  void OnFrame() override;

 private:
  Asset<Material> briSatConMaterial;
  bool _fading = false;
  double _timeStart = 0;
  float _contrastTarget = 0, _contrastFrom = 0, _timeDuration = 0;
};
