#include "engine/ui/Gui.h"

#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/materials/Materials.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/TextLayout.h"

namespace engine {
namespace {

/// A text and its layout. It is cached until a frame doesn't draw it.
struct CachedText {
  std::string text;
  float fontSize, width;
  Asset<FontAsset> font;
  TaggedText tagged;
  TextLayout lines;
  std::vector<Vertex> corners;  // relative to the area's upper left corner, y points up
  bool drawn;
};

struct Pass {
  DrawList list;
  std::vector<std::unique_ptr<CachedText>> texts;
  std::vector<Asset<Texture>> held;  // keeps the textures alive until they are drawn
  Colour tint;
};
Pass& CurrentPass() {
  static Pass pass;
  return pass;
}

Matrix At(float x, float y) { return Matrix::Of({x, static_cast<float>(Display::Height()) - y}, {}, {1, 1, 1}); }

void BuildVertices(CachedText& set, FontAsset& font, const Rect& area, Vector2 alignment) {
  set.corners.clear();
  Rect local{0, -area.height, area.width, area.height};
  for (const TextLayout::Line& line : set.lines.lines) {
    Vector2 origin = set.lines.Origin(line, font, set.fontSize, local, alignment);
    for (int i = line.first; i < line.first + line.count; ++i) {
      std::array<Vertex, 4> corners;
      const TextLayout::PlacedGlyph& placed = set.lines.glyphs[i];
      if (TextLayout::ComputeCorners(placed, font, set.fontSize, set.tagged.styles[placed.glyph.letter], origin,
                                     corners))
        set.corners.insert(set.corners.end(), corners.begin(), corners.end());
    }
  }
}

CachedText& FindOrLayOut(std::string_view text, float fontSize, float width, const Asset<FontAsset>& font) {
  for (auto& set : CurrentPass().texts)
    if (set->text == text && set->fontSize == fontSize && set->width == width && set->font == font) return *set;
  auto& set = CurrentPass().texts.emplace_back(std::make_unique<CachedText>());
  set->text = text;
  set->fontSize = fontSize;
  set->width = width;
  set->font = font;
  set->tagged.Read(text, fontSize);
  set->lines.LayOut(set->tagged, *font, fontSize, 0, width);
  return *set;
}

}  // namespace

void gui::SetTint(const Colour& tint) { CurrentPass().tint = tint; }

void gui::Picture(Rect area, const Asset<Texture>& picture) {
  if (!picture) return;
  Vertex corners[] = {
      {{0, -area.height}, {0, 0}}, {{0, 0}, {0, 1}}, {{area.width, 0}, {1, 1}}, {{area.width, -area.height}, {1, 0}}};
  CurrentPass().held.push_back(picture);
  CurrentPass().list.AddQuads({Materials::Sprite().Get(), picture.Get()}, corners, At(area.x, area.y),
                              CurrentPass().tint);
}

void gui::Fill(Rect area, const Colour& colour) {
  Vertex corners[] = {
      {{0, -area.height}, {0, 0}}, {{0, 0}, {0, 1}}, {{area.width, 0}, {1, 1}}, {{area.width, -area.height}, {1, 0}}};
  CurrentPass().list.AddQuads({Materials::Sprite().Get()}, corners, At(area.x, area.y), colour * CurrentPass().tint);
}

void gui::Label(Rect area, std::string_view text, const Style& style) {
  const Asset<FontAsset>& font = style.font ? style.font : Fonts::Default();
  if (!font || text.empty()) return;
  CachedText& set = FindOrLayOut(text, style.fontSize, area.width, font);
  set.drawn = true;
  int textureVersion = font->TextureVersion();
  BuildVertices(set, *font, area, style.alignment);
  // If the font's texture was full, it has been cleared, and the text must be built again.
  if (textureVersion != font->TextureVersion()) BuildVertices(set, *font, area, style.alignment);
  CurrentPass().list.AddQuads({font->MaterialOf().Get()}, set.corners, At(area.x, area.y),
                              style.colour * CurrentPass().tint);
}

void gui::DrawAll() {
  Pass& pass = CurrentPass();
  if (Graphics::Ready() && !pass.list.Empty()) Graphics::SetTarget(0, Display::Area());
  Matrix screen;
  screen.m[0] = 2 / static_cast<float>(Display::Width());
  screen.m[5] = 2 / static_cast<float>(Display::Height());
  screen.m[10] = 0;
  screen.m[12] = screen.m[13] = -1;
  pass.list.Flush(screen);
  std::erase_if(pass.texts, [](auto& set) { return !std::exchange(set->drawn, false); });
  pass.held.clear();
  pass.tint = {};
  EndPass();
}

}  // namespace engine
