#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextLayout.h"

namespace engine {

struct TextMesh {
  Asset<Material> material;
  std::vector<Vertex> corners;  // four a glyph
};
/// One code point of the shown text, in the order of writing. Blanks and letters swallowed by another are not visible;
/// a letter with marks may own more than four corners.
struct TextChar {
  char32_t code = 0;
  bool visible = false;
  int mesh = 0, firstVertex = 0, vertexCount = 0;
};
struct TextInfo {
  std::vector<TextChar> chars;
  std::vector<TextMesh> meshes;  // one a material
};

/// A text on a canvas. Persian is joined and runs from right to left, with numbers, Latin words and colour tags inside;
/// left stays left whatever the direction. A colour tag stands in place of the text's colour, but fades with it. A text
/// that wraps shrinks where a word is wider than its rectangle.
class TextGraphic : public Graphic, public LayoutSize, public HearsSize {
 public:
  const std::string& Text() const { return _text; }
  /// The text that already stands does nothing.
  void SetText(std::string text);
  const Asset<FontAsset>& Font() const { return _font; }
  /// The material becomes the font's own.
  void SetFont(Asset<FontAsset> font);
  float FontSize() const { return _fontSize; }
  void SetFontSize(float size);
  /// In hundredths of the font size; 0: the font's own.
  float LineSpacing() const { return _lineSpacing; }
  void SetLineSpacing(float spacing);
  /// 0 to 1 from left to right and from bottom to top.
  Vector2 Alignment() const { return _alignment; }
  void SetAlignment(Vector2 share);
  bool Wraps() const { return _wraps; }
  void SetWraps(bool wraps);
  /// Less than the font size where the text is too wide for its rectangle and may shrink.
  float ShownSize();
  /// Off for what players have written.
  void SetReadsTags(bool reads);

  bool RightToLeft();
  /// Behind so many letters: no width, and the height of its line.
  Rect CaretAt(int letters);
  /// How many letters stand before the caret's place that is nearest to this point.
  int LetterAt(Vector2 local);

  void MarkVertices() override { Mark(false); }
  void MarkMaterial() override { Mark(false); }

  /// Holds until the next rebuild.
  const TextInfo& Info();
  void RebuildNow();
  /// Moves corners without a new layout and without a notice.
  void PutVertices(int mesh, std::span<const Vector3> positions);
  /// After a text's mesh was rebuilt. A text that a listener sets is rebuilt in the next frame.
  static Listeners<void(Ref<Component>)>& Changed();
  /// After the layout, before drawing.
  static void RebuildAll();

  float Least(int) const override { return 0; }
  float Preferred(int axis) const override;
  int Priority() const override { return 0; }
  void RectangleChanged() override;

 protected:
  void OnWake() override;
  void AddTo(DrawList& list, const Colour& tint) override;
  const Asset<Material>& UsualMaterial() const override;

 private:
  void Mark(bool layout = true);
  template <class T>
  void Change(T& field, const T& value) {
    field = value;
    Mark();
  }
  void Build();
  void SetLines(float width);
  float ShareThatFits(const TextLayout& lines, float width) const;
  void SetGlyphs();
  /// Whether the mesh still suits its rectangle and the font's picture.
  bool Fits() const;
  void AddGlyph(const TextLayout::PlacedGlyph& placed, Vector2 origin, TextMesh& mesh);
  std::span<const Vertex> Coloured(const TextMesh& mesh, const Colour& tint) const;

  AUTHORED std::string _text;
  AUTHORED Asset<FontAsset> _font;
  AUTHORED float _fontSize = 36;
  AUTHORED float _lineSpacing = 0;
  AUTHORED Vector2 _alignment{0.5f, 0.5f};
  AUTHORED bool _wraps = true;
  AUTHORED bool _shrinks = false;
  AUTHORED bool _evens = false;  // its lines are about equally long: no word is left alone on the last
  bool _readsTags = true;
  float _shownSize = 0;
  TaggedText _tagged;
  TextLayout _lines;
  TextInfo _info;
  Rect _builtArea;
  int _pictureState = 0;
  bool _waits = false;  // to be rebuilt before drawing
};

/// Look-ups by kind keep these apart.
class PlainText : public TextGraphic {};
class RichText : public TextGraphic {};

}  // namespace engine
