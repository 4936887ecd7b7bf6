#include "engine/ui/Image.h"

#include "engine/draw/SpriteMesh.h"

namespace engine {

void Image::SetSprite(Asset<Sprite> sprite) {
  if (sprite == _sprite) return;
  _sprite = std::move(sprite);
  MarkVerticesChanged();
  MarkLayoutChanged();
}
void Image::SetMode(ImageMode mode) {
  _mode = mode;
  MarkVerticesChanged();
  MarkLayoutChanged();
}
void Image::SetFillAmount(float amount) {
  amount = std::clamp(amount, 0.0f, 1.0f);
  if (std::exchange(_fillAmount, amount) != amount) MarkVerticesChanged();
}
void Image::SetKeepAspect(bool keep) {
  _keepAspect = keep;
  MarkVerticesChanged();
}
void Image::SetNativeSize() {
  if (_sprite) Area()->SetSize(_sprite->SizeInPixels());
}

float Image::PreferredSize(int axis) const {
  if (!_sprite) return 0;
  const Sprite::Border& border = _sprite->Borders();
  if (_mode == ImageMode::Sliced || _mode == ImageMode::Tiled)
    return axis ? border.bottom + border.top : border.left + border.right;
  return axis ? _sprite->SizeInPixels().y : _sprite->SizeInPixels().x;
}

Rect Image::DrawnArea() const {
  Rect area = Area()->Local();
  if (!_keepAspect || !_sprite || area.width <= 0 || area.height <= 0) return area;
  Vector2 native = _sprite->SizeInPixels();
  float scale = std::min(area.width / native.x, area.height / native.y);
  Vector2 size = native * scale, centre = area.Centre();
  return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

void Image::Fill(VertexBuffer& mesh) {
  if (Area()->Size() == Vector2()) return;  // its triangles would be invisible, but would still split a draw call
  Rect area = DrawnArea(), uv = _sprite ? _sprite->UvRect() : Rect{0, 0, 1, 1};
  if (_mode == ImageMode::Filled) {
    AddPartialFill(mesh, area, uv);
  } else if (_mode == ImageMode::Simple || !_sprite) {
    const Rect seen = _sprite ? _sprite->VisibleArea() : Rect{0, 0, 1, 1};
    auto part = [&seen](const Rect& whole) {
      return Rect{whole.x + seen.x * whole.width, whole.y + seen.y * whole.height, seen.width * whole.width,
                  seen.height * whole.height};
    };
    mesh.AddQuad(part(area), part(uv));
    if (_sprite && _cornerColours.empty()) SpriteMesh::AddOpaqueQuads(*_sprite, area, mesh.inside);
  } else {
    static SpriteMesh sliced;
    sliced.Build(*_sprite, _mode == ImageMode::Tiled ? SpriteMode::Tiled : SpriteMode::Sliced, area, 1);
    for (uint16_t index : sliced.triangles) mesh.corners.push_back(sliced.corners[index]);
    if (_cornerColours.empty()) mesh.inside = sliced.inside;
  }
  if (_cornerColours.size() == 4) TintCorners(mesh, area);
}

void Image::AddPartialFill(VertexBuffer& mesh, const Rect& area, const Rect& uv) const {
  if (_fillFrom >= FillFrom::Clockwise) return AddRadialFill(mesh, area, uv);
  bool across = _fillFrom <= FillFrom::Right, back = _fillFrom == FillFrom::Right || _fillFrom == FillFrom::Top;
  float width = across ? _fillAmount : 1, height = across ? 1 : _fillAmount;
  auto part = [&](const Rect& whole) {
    return Rect{back && across ? whole.Right() - whole.width * width : whole.x,
                back && !across ? whole.Top() - whole.height * height : whole.y, whole.width * width,
                whole.height * height};
  };
  if (_fillAmount > 0) mesh.AddQuad(part(area), part(uv));
}

/// Fills a sector that starts at the top and grows around the centre, like the hand of a clock.
void Image::AddRadialFill(VertexBuffer& mesh, const Rect& area, const Rect& uv) const {
  constexpr int Steps = 32;
  float direction = _fillFrom == FillFrom::Clockwise ? 1 : -1;
  auto corner = [&](float turn) {
    float angle = turn * 2 * std::numbers::pi_v<float> * direction;
    Vector2 to(std::sin(angle), std::cos(angle));
    to = to / std::max(std::abs(to.x), std::abs(to.y));  // extends the direction to the edge of the square
    Vector2 share((to.x + 1) / 2, (to.y + 1) / 2);
    return Vertex{{area.x + share.x * area.width, area.y + share.y * area.height},
                  {uv.x + share.x * uv.width, uv.y + share.y * uv.height}};
  };
  Vertex middle{area.Centre(), uv.Centre()};
  for (int step = 0; step < Steps && static_cast<float>(step) / Steps < _fillAmount; ++step) {
    float from = static_cast<float>(step) / Steps, to = std::min(static_cast<float>(step + 1) / Steps, _fillAmount);
    mesh.corners.insert(mesh.corners.end(), {middle, corner(from), corner(to)});
  }
}

void Image::TintCorners(VertexBuffer& mesh, const Rect& area) const {
  auto share = [](float way, float whole) { return whole > 0 ? way / whole : 0; };
  for (Vertex& vertex : mesh.corners) {
    float x = share(vertex.position.x - area.x, area.width), y = share(vertex.position.y - area.y, area.height);
    vertex.SetColour(Colour::Lerp(Colour::Lerp(_cornerColours[0], _cornerColours[3], x),
                                  Colour::Lerp(_cornerColours[1], _cornerColours[2], x), y));
  }
}

void RawImage::SetUvRect(const Rect& uv) {
  _uvRect = uv;
  MarkVerticesChanged();
}
void RawImage::Fill(VertexBuffer& mesh) { mesh.AddQuad(Area()->Local(), _uvRect); }

}  // namespace engine
