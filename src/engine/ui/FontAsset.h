#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/materials/Material.h"

namespace engine {

/// One glyph of a shaped line, from left to right; lengths are shares of the font size.
struct ShapedGlyph {
  int face = 0;
  uint32_t index = 0;
  int letter = 0;  // the character it came from
  float advance = 0;
  Vector2 offset;
};

/// Letters as distance fields: sharp at every size, with outlines and shadows made by the shader. Several font files
/// stand behind one another, a Persian one first; their glyphs share one picture, drawn when a text first needs them.
/// Fonts of the same files share their letters.
class FontAsset : public Tracked {
 public:
  /// A glyph's picture, with room around it for wide outlines and shadows.
  struct Glyph {
    Rect pixels;  // in the picture
    Rect place;   // around the pen, in shares of the font size
  };

  /// None, with a log line, when no file can be read.
  static Asset<FontAsset> Make(std::string name, std::vector<Bytes> files);

  const std::string& Name() const { return _name; }
  const Asset<Material>& MaterialOf() const { return _material; }
  const Asset<Texture>& Picture() const;
  float Ascent() const { return _ascent; }
  float LineHeight() const { return _lineHeight; }

  /// Joins the letters of one line and sets them in the order of reading. What no file has becomes a box.
  /// The last lines are kept: a text is measured several times before it is shown.
  const std::vector<ShapedGlyph>& Shape(std::u32string_view line, bool rightToLeft) const;
  /// None for what draws nothing.
  const Glyph* GlyphOf(const ShapedGlyph& shaped);
  /// Changes when the picture begins anew: meshes made before show the wrong part of it.
  int PictureState() const;

 private:
  struct Letters;

  std::string _name;
  Shared<Letters> _letters;
  Asset<Material> _material;
  float _ascent = 1, _lineHeight = 1.2f;
};

}  // namespace engine
