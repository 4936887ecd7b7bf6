#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/draw/SpriteMesh.h"
#include "engine/draw/pictures/Texture.h"

namespace engine {

/// Part of a picture, ready to be shown; never changes once made.
class Sprite : public Tracked {
 public:
  static constexpr float UsualPixelsPerUnit = 108;
  /// What stays unstretched when it is sliced, in pixels.
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Border&) const = default;
  };

  /// For pictures that a plain quad would not fit; corners in pixels of the rectangle.
  struct Shape {
    std::vector<Vector2> corners;
    std::vector<uint16_t> triangles;
    /// Where nothing shines through: four corners each, going round.
    std::vector<std::array<Vector2, 4>> inside;
    /// Around it nothing shows; empty: it shows everywhere.
    Rect seen;
  };

  /// The pivot is a share of the rectangle.
  static Asset<Sprite> Create(Asset<Texture> picture, Rect pixels, Vector2 pivot,
                              float pixelsPerUnit = UsualPixelsPerUnit);
  static Asset<Sprite> Create(std::string name, Asset<Texture> picture, Rect pixels, Vector2 pivot, float pixelsPerUnit,
                              Border border, Shape shape = {});

  const std::string& Name() const { return _name; }
  const Asset<Texture>& Picture() const { return _picture; }
  Vector2 NativeSize() const { return {_pixels.width, _pixels.height}; }
  Vector2 Pivot() const { return _pivot; }
  float PixelsPerUnit() const { return _pixelsPerUnit; }
  const Border& Borders() const { return _border; }
  /// Its share of the picture.
  const Rect& UvRect() const { return _uvRect; }

  /// As it is drawn by itself, in world units around the pivot. All who show it draw this one.
  const SpriteMesh& Mesh() const { return _mesh; }
  /// Where it is opaque, as shares of its rectangle: four corners each, going round.
  std::span<const std::array<Vector2, 4>> Inside() const { return _inside; }
  /// Around this part of its rectangle, also in shares, nothing shows.
  const Rect& Seen() const { return _seen; }

 private:
  std::string _name;
  Asset<Texture> _picture;
  Rect _pixels, _uvRect;
  Vector2 _pivot;
  float _pixelsPerUnit = UsualPixelsPerUnit;
  Border _border;
  SpriteMesh _mesh;
  std::vector<std::array<Vector2, 4>> _inside;
  Rect _seen{0, 0, 1, 1};
};

}  // namespace engine
