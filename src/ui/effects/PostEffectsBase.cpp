#include "ui/effects/PostEffectsBase.h"

#include "engine/draw/materials/Material.h"

Asset<Material> PostEffectsBase::CheckShaderAndCreateMaterial(Asset<Shader> shader, Asset<Material> material) {
  if (!Supports(shader)) return nullptr;
  return material && material->ShaderOf() == shader ? material : Material::Make(shader->Name(), shader);
}

void PostEffectsBase::OnFirstFrame() {
  if (Supported()) return;
  Log::Warning("This device shows no image effects");
  SetEnabled(false);
}
