#include "engine/draw/SpriteDrawing.h"

#include "engine/draw/materials/Materials.h"

namespace engine {

void SpriteDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Sprite());
}

void SpriteDrawing::SetPicture(Asset<engine::Sprite> sprite) {
  _sprite = std::move(sprite);
  _size = {-1, -1};
  _stale = true;
}
void SpriteDrawing::SetFlipX(bool flip) { _flipX = flip, _stale = true; }
void SpriteDrawing::SetFlipY(bool flip) { _flipY = flip, _stale = true; }
void SpriteDrawing::SetMode(SpriteMode mode) { _mode = mode, _stale = true; }
void SpriteDrawing::SetSize(Vector2 size) { _size = size, _stale = true; }

Vector2 SpriteDrawing::Size() const {
  if (_size.x >= 0) return _size;
  return _sprite ? _sprite->NativeSize() / _sprite->PixelsPerUnit() : Vector2();
}

void SpriteDrawing::Build() {
  _stale = false;
  Vector2 size = Size(), pivot = _sprite->Pivot();
  Rect area{-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
  if (_mode == SpriteMode::Simple)
    _mesh.Build(*_sprite);
  else
    _mesh.Build(*_sprite, _mode, area, 1 / _sprite->PixelsPerUnit());
  for (Vertex& corner : _mesh.corners) {
    if (_flipX) corner.position.x = -corner.position.x;
    if (_flipY) corner.position.y = -corner.position.y;
  }
}

void SpriteDrawing::Fill(DrawList& list, const Camera&) {
  if (!_sprite) return;
  if (_stale) Build();
  list.Add(PaintOf(0, _sprite->Picture().Get()), _mesh.corners, _mesh.triangles, Place()->ToWorld(), _colour);
}

}  // namespace engine
