#include "puzzle/elements/layers/GrassRenderSubmit.h"

#include "engine/draw/SpriteDrawing.h"

void GrassRenderSubmit::OnFirstFrame() { Submit(); }

void GrassRenderSubmit::Submit() {
  _render = Object()->Get<SpriteDrawing>();
  _block.Clear();
  // Draw the whole rectangle of the sprite. The default mode leaves out transparent parts of the sprite, and the grass
  // tiles would be missing there.
  if (_render) _render->SetMode(SpriteMode::Sliced);
  if (_render && _render->Picture()) _block.SetTexture(Params::Of("_MainTex"), _render->Picture()->Picture());
  _block.SetFloat(Params::Of("_StartPosX"), renderInfo.posX);
  _block.SetFloat(Params::Of("_StartPosY"), renderInfo.posY);
  _block.SetInt(Params::Of("_Row"), renderInfo.rows);
  _block.SetInt(Params::Of("_Column"), renderInfo.columns);
  _block.SetFloat(Params::Of("_CellWidth"), renderInfo.cellWidth);
  _block.SetFloat(Params::Of("_CellHeight"), renderInfo.cellHeight);
  _block.SetFloat(Params::Of("_UVWidth"), renderInfo.uvWidth);
  _block.SetFloat(Params::Of("_UVHeight"), renderInfo.uvHeight);
  _block.SetTexture(Params::Of("_UvIndexTex"), renderInfo.uvIndexTexture);
  _block.SetFloats(Params::Of("_SpriteUvs"), renderInfo.uvArray);
  if (auto parent = Object()->Parent())
    _block.SetMatrix(Params::Of("_ToParentSpaceMatrix"), parent->GetTransform()->ToLocal());
  RefreshMaterial();
}

void GrassRenderSubmit::RefreshMaterial() {
  if (_render) _render->SetValues(_block);  // _render keeps the values, so this isn't needed in every frame
}
