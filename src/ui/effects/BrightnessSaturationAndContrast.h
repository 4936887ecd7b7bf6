#pragma once
#include "ui/effects/PostEffectsBase.h"

/// Grades the picture of its camera; 1 leaves it as it is.
class BrightnessSaturationAndContrast : public PostEffectsBase {
 public:
  void OnImage(Asset<RenderTarget> source, Asset<RenderTarget> target) override;
  /// Switches the effect on; a fade to 1 switches it off at its end.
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
