#include "engine/draw/SpriteDrawing.h"

#include "engine/draw/Materials.h"

namespace engine {

void SpriteDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Sprite());
}

void SpriteDrawing::SetPicture(Asset<engine::Sprite> sprite) {
  _sprite = std::move(sprite);
  _size = {};
  _stale = true;
}
void SpriteDrawing::SetFlipX(bool flip) { _flipX = flip, _stale = true; }
void SpriteDrawing::SetFlipY(bool flip) { _flipY = flip, _stale = true; }
void SpriteDrawing::SetMode(SpriteMode mode) { _mode = mode, _stale = true; }
void SpriteDrawing::SetSize(Vector2 size) { _size = size, _stale = true; }

Vector2 SpriteDrawing::Size() const {
  if (!_sprite || _size != Vector2()) return _size;
  return _sprite->NativeSize() / _sprite->PixelsPerUnit();
}

void SpriteDrawing::Build() {
  _stale = false;
  Vector2 size = _mode == SpriteMode::Simple ? _sprite->NativeSize() / _sprite->PixelsPerUnit() : Size();
  Vector2 pivot = _sprite->Pivot();
  _mesh.Build(*_sprite, _mode, {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}, 1 / _sprite->PixelsPerUnit());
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
