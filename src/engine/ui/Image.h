#pragma once
#include "engine/draw/pictures/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

enum class ImageMode : uint8_t { Simple, Sliced, Tiled, Filled };  // the numbers are stored in prefabs
enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clockwise, CounterClockwise };

/// Shows a sprite on a canvas, or a plain rectangle if there is no sprite.
class Image : public Graphic, public LayoutSize {
 public:
  const Asset<Sprite>& SpriteOf() const { return _sprite; }
  void SetSprite(Asset<Sprite> sprite);
  ImageMode Mode() const { return _mode; }
  void SetMode(ImageMode mode);
  /// The visible fraction of the image, 0 to 1. Only used in the mode Filled.
  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount);
  /// If true, the sprite keeps its proportions, and is centred inside the rectangle.
  bool KeepAspect() const { return _keepAspect; }
  void SetKeepAspect(bool keep);
  void SetNativeSize();

  float MinimumSize(int) const override { return 0; }
  float PreferredSize(int axis) const override;
  int LayoutPriority() const override { return 0; }

 protected:
  void Fill(VertexBuffer& mesh) override;
  const Texture* Picture() const override { return _sprite ? _sprite->Picture().Get() : nullptr; }

 private:
  Rect DrawnArea() const;
  void AddPartialFill(VertexBuffer& mesh, const Rect& area, const Rect& uv) const;
  void AddRadialFill(VertexBuffer& mesh, const Rect& area, const Rect& uv) const;
  void TintCorners(VertexBuffer& mesh, const Rect& area) const;

  AUTHORED Asset<Sprite> _sprite;
  AUTHORED ImageMode _mode = ImageMode::Simple;
  AUTHORED FillFrom _fillFrom = FillFrom::Left;
  AUTHORED float _fillAmount = 1;
  AUTHORED bool _keepAspect = false;
  AUTHORED std::vector<Colour> _cornerColours;  // lower left, upper left, upper right, lower right
};

/// Shows a texture, or the part of it that UvRect() selects.
class RawImage : public Graphic {
 public:
  void SetTexture(Asset<Texture> texture) { _texture = std::move(texture); }
  const Rect& UvRect() const { return _uvRect; }
  void SetUvRect(const Rect& uv);

 protected:
  void Fill(VertexBuffer& mesh) override;
  const Texture* Picture() const override { return _texture.Get(); }

 private:
  AUTHORED Asset<Texture> _texture;
  AUTHORED Rect _uvRect{0, 0, 1, 1};
};

/// An invisible graphic that receives presses.
class ClickArea : public Graphic {
 protected:
  void Fill(VertexBuffer&) override {}
};

}  // namespace engine
