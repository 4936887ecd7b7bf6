#pragma once
#include "engine/draw/CameraEffects.h"

/// Makes its camera draw the shadows of all visible objects into `myTex` instead of drawing the objects to the screen.
/// Other code displays this texture.
class BlitToRenderTexture : public ImageEffect {
 public:
  void ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) override;

  Asset<RenderTarget> myTex;

 protected:
  void OnFirstFrame() override;
};
