#include "engine/draw/SpriteDrawing.h"

#include "engine/core/objects/Transform.h"
#include "engine/draw/Camera.h"
#include "engine/draw/materials/Materials.h"

namespace engine {
namespace {

/// Most of a house lies beyond the view. But a shader for all may move things.
bool MayBeSeen(const Rect& area, const Matrix& toWorld, const Camera& camera) {
  if (camera.OnlyShader()) return true;
  const Matrix& eye = camera.Place()->ToWorld();
  const Vector3 away = toWorld.Point(Vector3(area.Centre())) - Vector3(eye.m[12], eye.m[13], eye.m[14]);
  const Vector3 across = toWorld.Direction({area.width / 2, 0, 0}), up = toWorld.Direction({0, area.height / 2, 0});
  const float high = camera.HalfHeight(), wide = high * camera.Aspect();
  return std::abs(away.x) <=
             wide * std::abs(eye.m[0]) + high * std::abs(eye.m[4]) + std::abs(across.x) + std::abs(up.x) &&
         std::abs(away.y) <=
             wide * std::abs(eye.m[1]) + high * std::abs(eye.m[5]) + std::abs(across.y) + std::abs(up.y);
}

}  // namespace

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
  for (std::vector<Vertex>* corners : {&_mesh.corners, &_mesh.inside}) {
    for (Vertex& corner : *corners) {
      if (_flipX) corner.position.x = -corner.position.x;
      if (_flipY) corner.position.y = -corner.position.y;
    }
  }
}

void SpriteDrawing::Fill(DrawList& list, const Camera& camera) {
  if (!_sprite) return;
  const Vector2 size = Size(), pivot = _sprite->Pivot();
  const float left = _flipX ? pivot.x - 1 : -pivot.x, low = _flipY ? pivot.y - 1 : -pivot.y;
  const Matrix& toWorld = Place()->ToWorld();
  if (!MayBeSeen({left * size.x, low * size.y, size.x, size.y}, toWorld, camera)) return;
  if (_stale) Build();
  list.Add(PaintOf(0, _sprite->Picture().Get()), _mesh.corners, _mesh.triangles, toWorld, _colour, _mesh.inside);
}

}  // namespace engine
