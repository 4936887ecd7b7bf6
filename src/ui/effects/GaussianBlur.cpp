#include "ui/effects/GaussianBlur.h"

#include "engine/draw/materials/Material.h"

void GaussianBlur::ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) {
  static const ParamKey BlurSize = Params::Of("_BlurSize");
  constexpr int Across = 0, Down = 1;
  gaussianBlurMaterial = CheckShaderAndCreateMaterial(gaussianBlurShader, gaussianBlurMaterial);
  if (!gaussianBlurMaterial) return RenderTarget::Copy(source, target);

  int width = source->Width() / std::max(downSample, 1), height = source->Height() / std::max(downSample, 1);
  Asset<RenderTarget> buffer = RenderTarget::Acquire(width, height, 0),
                      second = RenderTarget::Acquire(width, height, 0);
  RenderTarget::Copy(source, buffer);
  for (int round = 0; round < iterations; ++round) {
    gaussianBlurMaterial->SetFloat(BlurSize, 1 + static_cast<float>(round) * blurSpread);
    RenderTarget::Copy(buffer, second, gaussianBlurMaterial, Across);
    RenderTarget::Copy(second, buffer, gaussianBlurMaterial, Down);
  }
  RenderTarget::Copy(buffer, target);
  RenderTarget::Release(buffer);
  RenderTarget::Release(second);
}
