#pragma once
#include "engine/draw/CameraEffects.h"

/// Makes its camera draw the shadows of what it sees, into a texture that others show and not onto the screen.
class BlitToRenderTexture : public ImageEffect {
 public:
  void OnImage(Asset<RenderTarget> source, Asset<RenderTarget> target) override;

  Asset<RenderTarget> myTex;

 protected:
  void OnFirstFrame() override;
};
