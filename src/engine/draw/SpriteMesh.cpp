#include "engine/draw/SpriteMesh.h"

namespace engine {

void SpriteMesh::Clear() { corners.clear(), triangles.clear(), inside.clear(); }

void SpriteMesh::Build(const Sprite& sprite, SpriteMode mode, const Rect& area, float unit) {
  Clear();
  bool bordered = !(sprite.Borders() == Sprite::Border{});
  if (mode == SpriteMode::Tiled)
    Tile(sprite, area, unit);
  else if (mode == SpriteMode::Sliced && bordered)
    Slice(sprite, area, unit);
  else
    AddQuad(area, sprite.UvRect());
}

void SpriteMesh::Build(const Sprite& sprite) {
  Clear();
  for (size_t at = 0; at < sprite.Vertices().size(); ++at)
    corners.push_back({.position = sprite.Vertices()[at], .uv = sprite.Uvs()[at]});
  triangles.assign(sprite.Triangles().begin(), sprite.Triangles().end());
  const Vector2 size = sprite.NativeSize() / sprite.PixelsPerUnit(), pivot = sprite.Pivot();
  AddInside(sprite, {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}, inside);
}

void SpriteMesh::AddInside(const Sprite& sprite, const Rect& area, std::vector<Vertex>& to) {
  const Rect& uv = sprite.UvRect();
  for (const std::array<Vector2, 4>& quad : sprite.Inside())
    for (Vector2 share : quad)
      to.push_back({{area.x + share.x * area.width, area.y + share.y * area.height},
                    {uv.x + share.x * uv.width, uv.y + share.y * uv.height}});
}

void SpriteMesh::AddQuad(const Rect& area, const Rect& uv) {
  uint16_t first = static_cast<uint16_t>(corners.size());
  corners.push_back({{area.x, area.y}, {uv.x, uv.y}});
  corners.push_back({{area.x, area.Top()}, {uv.x, uv.Top()}});
  corners.push_back({{area.Right(), area.Top()}, {uv.Right(), uv.Top()}});
  corners.push_back({{area.Right(), area.y}, {uv.Right(), uv.y}});
  for (int i : {0, 1, 2, 2, 3, 0}) triangles.push_back(static_cast<uint16_t>(first + i));
}

void SpriteMesh::Slice(const Sprite& sprite, const Rect& area, float unit) {
  const Sprite::Border& border = sprite.Borders();
  const Rect& uv = sprite.UvRect();
  Vector2 native = sprite.NativeSize();
  struct Cuts {
    float place[4], uv[4];
  };
  auto cut = [&](float from, float length, float uvFrom, float uvLength, float pixels, float low, float high) {
    float size = (low + high) * unit, fit = size > length && size > 0 ? length / size : 1;
    return Cuts{{from, from + low * unit * fit, from + length - high * unit * fit, from + length},
                {uvFrom, uvFrom + uvLength * low / pixels, uvFrom + uvLength * (1 - high / pixels), uvFrom + uvLength}};
  };
  Cuts x = cut(area.x, area.width, uv.x, uv.width, native.x, border.left, border.right);
  Cuts y = cut(area.y, area.height, uv.y, uv.height, native.y, border.bottom, border.top);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      Rect part{x.place[column], y.place[row], x.place[column + 1] - x.place[column], y.place[row + 1] - y.place[row]};
      if (part.width <= 0 || part.height <= 0) continue;
      AddQuad(part, {x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]});
    }
  }
}

void SpriteMesh::Tile(const Sprite& sprite, const Rect& area, float unit) {
  constexpr size_t MostTiles = 4096;
  const Rect& uv = sprite.UvRect();
  Vector2 tile = sprite.NativeSize() * unit;
  if (tile.x <= 0 || tile.y <= 0) return;
  for (float y = area.y; y < area.Top() && corners.size() < MostTiles * 4; y += tile.y) {
    for (float x = area.x; x < area.Right() && corners.size() < MostTiles * 4; x += tile.x) {
      float width = std::min(tile.x, area.Right() - x), height = std::min(tile.y, area.Top() - y);
      AddQuad({x, y, width, height}, {uv.x, uv.y, uv.width * width / tile.x, uv.height * height / tile.y});
    }
  }
}

}  // namespace engine
