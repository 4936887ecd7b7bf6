#include "engine/draw/Sprite.h"

namespace engine {

Asset<Sprite> Sprite::Create(Asset<Texture> picture, Rect pixels, Vector2 pivot, float pixelsPerUnit) {
  std::string name = picture ? picture->Name() : "";
  return Create(std::move(name), std::move(picture), pixels, pivot, pixelsPerUnit, {});
}

Asset<Sprite> Sprite::Create(std::string name, Asset<Texture> picture, Rect pixels, Vector2 pivot, float pixelsPerUnit,
                             Border border) {
  auto sprite = Asset<Sprite>::Make();
  float width = picture ? static_cast<float>(picture->Width()) : 1;
  float height = picture ? static_cast<float>(picture->Height()) : 1;
  sprite->_name = std::move(name);
  sprite->_picture = std::move(picture);
  sprite->_pixels = pixels;
  sprite->_pivot = pivot;
  sprite->_pixelsPerUnit = pixelsPerUnit;
  sprite->_border = border;
  Rect uv = sprite->_uvRect = {pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height};

  Vector2 low = Vector2(-pivot.x * pixels.width, -pivot.y * pixels.height) / pixelsPerUnit;
  Vector2 high = low + sprite->NativeSize() / pixelsPerUnit;
  sprite->_vertices = {low, {low.x, high.y}, high, {high.x, low.y}};
  sprite->_uvs = {{uv.x, uv.y}, {uv.x, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.y}};
  sprite->_triangles = {0, 1, 2, 2, 3, 0};
  return sprite;
}

}  // namespace engine
