#include "home/scene/effects/AlphaMask.h"

#include "engine/draw/SpriteDrawing.h"

void AlphaMask::Reset() {
  IsReset = true;
  SetUpMask();
  ApplyToChildren();
}

void AlphaMask::OnLateFrame() {
  if (IsReset) Reset();
  IsReset = false;
  if (_material) UpdateMaskMatrix();
}

void AlphaMask::SetUpMask() {
  if (!_material) _material = Material::Make("AlphaMask", Shaders::Find(ShaderName));
  _material->SetTexture(Params::Of("_AlphaTex"), MaskTexture);
  _material->SetFloat(Params::Of("_Invert"), Invert ? 1 : 0);
  UpdateMaskMatrix();
}

void AlphaMask::UpdateMaskMatrix() {
  static const ParamKey toMask = Params::Of("_WorldToMask");
  _material->SetMatrix(toMask, (MaskPlace ? MaskPlace : GetTransform())->ToLocal());
}

void AlphaMask::ApplyToChildren() {
  for (const Ref<SpriteDrawing>& drawing : Object()->FindAllInTree<SpriteDrawing>(In::WholeTree))
    drawing->SetSharedMaterial(_material);
}
