#include "ui/effects/BlitToRenderTexture.h"

#include "engine/draw/Camera.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"

void BlitToRenderTexture::OnFirstFrame() {
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  Shaders::Globals().SetFloat(Params::Of("_ShadowBaseZ"), settings.ShadowBaseZ);
  Shaders::Globals().SetFloat(Params::Of("_ShadowOffsetXRate"), settings.ShadowOffsetXRate);
  Shaders::Globals().SetFloat(Params::Of("_ShadowOffsetYRate"), settings.ShadowOffsetYRate);
  Object()->Get<Camera>()->SetReplacementShader(Shaders::Find("Custom/ShadowOffset"));
}

void BlitToRenderTexture::ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget>) {
  if (myTex) RenderTarget::Copy(source, myTex);
}
