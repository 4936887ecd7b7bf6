#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/ui/FontAsset.h"

namespace engine {

/// The style that tags give to one letter.
struct LetterStyle {
  Colour colour;
  bool ownColour = false;  // uses `colour` instead of the text's colour
  float size = 1;          // relative to the text's font size
  bool bold = false, italic = false;
  bool operator==(const LetterStyle&) const = default;
};

/// A text without its tags. The tags are "<color=#ff0000>", "<size=30>", "<b>", "<i>" and their end tags. Any other
/// "<…>" stays in the text.
struct TaggedText {
  std::u32string letters;
  std::vector<LetterStyle> styles;  // one per letter
  /// True if the text runs from right to left. It must contain a right-to-left letter, but may begin with a number or a
  /// Latin word. If the language of the game runs from left to right, any Latin letter makes this false.
  bool rightToLeft = false;
  bool ownColours = false;  // true if any letter has its own colour
  void Read(std::string_view text, float fontSize, bool withTags = true);
  std::u32string_view Part(int from, int to) const { return std::u32string_view(letters).substr(from, to - from); }
};

/// A text that is broken into lines of glyphs. Lengths are in units of the text's rectangle. y is 0 at the top of the
/// first line, and points up.
struct TextLayout {
  static constexpr float Slack = 0.01f;  // for rounding errors: a rectangle fitted to its text must be wide enough

  struct PlacedGlyph {
    ShapedGlyph glyph;  // its `letter` is an index in the whole text
    Vector2 pen;
  };
  struct Line {
    int first = 0, count = 0;  // index of its first glyph, and the number of its glyphs
    int from = 0, to = 0;      // range of its letters, without the spaces at its end
    float width = 0, top = 0;
    float size = 1;  // size of its largest letter, at least 1 (the text's own size)
  };
  std::vector<PlacedGlyph> glyphs;
  std::vector<Line> lines;
  Vector2 size;
  float widestWord = 0;  // only measured if the text wraps

  /// Returns where the line's baseline starts in an area. Alignment is 0 to 1, from left to right and from bottom to
  /// top.
  Vector2 Origin(const Line& line, const FontAsset& font, float fontSize, const Rect& area, Vector2 alignment) const;
  /// Returns the distance from the start of the line to the caret. `letters` is the number of letters before the caret,
  /// in the whole text.
  float CaretOffset(const Line& line, const TaggedText& text, float fontSize, int letters) const;
  /// Computes the four vertices of a glyph. Returns false if the glyph is invisible.
  static bool ComputeCorners(const PlacedGlyph& placed, FontAsset& font, float fontSize, const LetterStyle& style,
                             Vector2 origin, std::array<Vertex, 4>& corners);
  /// Lays out the text. Lines wider than `width` are broken at spaces; 0 means no limit. If `evenLines` is true, the
  /// lines have similar lengths and end where a reader would pause.
  void LayOut(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing, float width,
              bool evenLines = false);
  /// Only finds the line breaks and the text's height. This is faster than LayOut(), because it doesn't join the
  /// letters of each line.
  void BreakLines(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing, float width,
                  bool evenLines = false);

 private:
  void BreakParagraph(const TaggedText& text, const FontAsset& font, float fontSize, int from, int end, float width);
  void BalanceLines(const TaggedText& text, int from, int end, float width, size_t firstLine);
  void AddLine(const TaggedText& text, int from, int to);
  static void SetLine(Line& line, const TaggedText& text, int from, int to);
  void PlaceGlyphs(Line& line, const TaggedText& text, const FontAsset& font, float fontSize);
  /// A place where a line can end: a space, or the end of the paragraph.
  struct Stop {
    int at = 0;
    float sum = 0, next = 0;  // width of the paragraph up to this place, without and with the space
    float cost = 0;           // cost of ending a line here
  };
  /// The best way to break the text before a stop into a given number of lines.
  struct Way {
    float cost = 0;
    int before = 0;  // the stop where the previous line ends
  };
  std::vector<float> _widths;
  std::vector<Stop> _breakPoints;
  std::vector<Way> _bestBreaks;
};

}  // namespace engine
