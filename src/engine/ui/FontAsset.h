#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/materials/Material.h"

namespace engine {

/// One glyph of a shaped line. The glyphs are in order from left to right. Lengths are fractions of the font size.
struct ShapedGlyph {
  int face = 0;
  uint32_t index = 0;
  int letter = 0;  // index of its character in the line
  float advance = 0;
  Vector2 offset;
};

/// A font that stores its glyphs as distance fields: they are sharp in every size, and the shader can add outlines and
/// shadows. A font has several files, and uses the first one that has a character; the Persian file comes first. All
/// files share one texture. A glyph is rendered when a text first needs it. Fonts with the same files share their
/// glyphs.
class FontAsset : public Tracked {
 public:
  /// A rendered glyph, with a margin for wide outlines and shadows.
  struct Glyph {
    Rect pixels;  // in the texture
    Rect place;   // relative to the pen, in fractions of the font size
  };

  /// Returns null and logs an error if none of the files can be read.
  static Asset<FontAsset> Make(std::string name, std::vector<Bytes> files);

  const std::string& Name() const { return _name; }
  const Asset<Material>& MaterialOf() const { return _material; }
  const Asset<Texture>& Picture() const;
  /// Ascent() and LineHeight() are fractions of the font size.
  float Ascent() const { return _ascent; }
  float LineHeight() const { return _lineHeight; }

  /// Shapes one line: selects the glyphs, joins Persian letters, and returns the glyphs from left to right. Characters
  /// that are missing in all files are not shown. The results are cached, because a text is measured several times
  /// before it is shown.
  const std::vector<ShapedGlyph>& Shape(std::u32string_view line, bool rightToLeft) const;
  /// Returns null if the glyph is invisible, such as a space.
  const Glyph* GlyphOf(const ShapedGlyph& shaped);
  /// Returns a number that changes whenever the texture was full and has been cleared. Meshes that were built before
  /// must then be built again.
  int TextureVersion() const;

 private:
  struct Letters;

  std::string _name;
  Shared<Letters> _letters;
  Asset<Material> _material;
  float _ascent = 1, _lineHeight = 1.2f;
};

}  // namespace engine
