#include "ui/effects/BrightnessSaturationAndContrast.h"

#include "engine/draw/materials/Material.h"

void BrightnessSaturationAndContrast::ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) {
  static const ParamKey Brightness = Params::Of("_Brightness"), Saturation = Params::Of("_Saturation"),
                        Contrast = Params::Of("_Contrast");
  briSatConMaterial = CheckShaderAndCreateMaterial(briSatConShader, briSatConMaterial);
  if (briSatConMaterial) {
    briSatConMaterial->SetFloat(Brightness, brightness);
    briSatConMaterial->SetFloat(Saturation, saturation);
    briSatConMaterial->SetFloat(Contrast, contrast);
  }
  RenderTarget::Copy(source, target, briSatConMaterial);
}

void BrightnessSaturationAndContrast::DOContrast(float target, float duration) {
  SetEnabled(true);
  _fading = true;
  _timeStart = Clock::ExactTime();
  _contrastTarget = target;
  _timeDuration = duration;
  _contrastFrom = contrast;
}

void BrightnessSaturationAndContrast::OnFrame() {
  if (!_fading) return;
  float passed = static_cast<float>(Clock::ExactTime() - _timeStart);
  _fading = passed < _timeDuration;
  contrast = _fading ? std::lerp(_contrastFrom, _contrastTarget, passed / _timeDuration) : _contrastTarget;
  if (!_fading && contrast == 1) SetEnabled(false);
}
