#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/ui/FontAsset.h"

namespace engine {

/// How one letter looks, as its tags say.
struct LetterStyle {
  Colour colour;
  bool ownColour = false;  // in place of the text's
  float size = 1;          // of the text's own
  bool bold = false, italic = false;
  bool operator==(const LetterStyle&) const = default;
};

/// A text without its tags: "<color=#ff0000>", "<size=30>", "<b>", "<i>" and their ends. Any other "<…>" stays as
/// written.
struct TaggedText {
  std::u32string letters;
  std::vector<LetterStyle> styles;  // one a letter
  /// In a language that runs so, any right-to-left letter turns the whole text, also when it begins with a number or a
  /// Latin word. In another one only a text without Latin letters runs so.
  bool rightToLeft = false;
  bool ownColours = false;  // any letter has one
  void Read(std::string_view text, float fontSize, bool withTags = true);
  std::u32string_view Part(int from, int to) const { return std::u32string_view(letters).substr(from, to - from); }
};

/// Letters set in lines. Lengths are in units of the text's rectangle, y counts up from the first line's top.
struct TextLayout {
  static constexpr float Slack = 0.01f;  // a rectangle fitted to its text must hold it, whatever the rounding

  struct PlacedGlyph {
    ShapedGlyph glyph;  // its letter counts in the whole text
    Vector2 pen;
  };
  struct Line {
    int first = 0, count = 0;  // glyphs
    int from = 0, to = 0;      // letters, without the blanks at its end
    float width = 0, top = 0;
    float size = 1;  // of its largest letters, but never less than the text's own
  };
  std::vector<PlacedGlyph> glyphs;
  std::vector<Line> lines;
  Vector2 size;
  float widestWord = 0;  // measured where lines may break

  /// Where a line's first pen stands in an area, and where its baseline runs; alignment goes from left to right and
  /// from bottom to top.
  Vector2 Origin(const Line& line, const FontAsset& font, float fontSize, const Rect& area, Vector2 alignment) const;
  /// How far from its line's first pen a caret stands behind so many letters of the text.
  float CaretOffset(const Line& line, const TaggedText& text, float fontSize, int letters) const;
  /// The four corners of a glyph; false for one that draws nothing.
  static bool Corners(const PlacedGlyph& placed, FontAsset& font, float fontSize, const LetterStyle& style,
                      Vector2 origin, std::array<Vertex, 4>& corners);
  /// Breaks lines at blanks when they grow wider than `width`; 0: never. Even ones are about as long as each other, and
  /// end where a reader would pause.
  void Set(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing, float width,
           bool evens = false);
  /// The same without glyphs and widths, for trying out: joining a line's letters is what takes time.
  void Break(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing, float width,
             bool evens = false);

 private:
  void BreakParagraph(const TaggedText& text, const FontAsset& font, float fontSize, int from, int end, float width);
  void Even(const TaggedText& text, int from, int end, float width, size_t firstLine);
  void AddLine(const TaggedText& text, int from, int to);
  static void SetLine(Line& line, const TaggedText& text, int from, int to);
  void SetGlyphs(Line& line, const TaggedText& text, const FontAsset& font, float fontSize);
  /// A blank where a line may end, or the paragraph's end.
  struct Stop {
    int at = 0;
    float sum = 0, next = 0;  // how wide all is up to it, and with it
    float cost = 0;           // of ending a line here
  };
  /// The best lines that end at a stop, for each count of them.
  struct Way {
    float cost = 0;
    int before = 0;  // the stop before it
  };
  std::vector<float> _widths;
  std::vector<Stop> _stops;
  std::vector<Way> _ways;
};

}  // namespace engine
