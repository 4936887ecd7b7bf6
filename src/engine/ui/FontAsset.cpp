#include "engine/ui/FontAsset.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include <raqm.h>

namespace engine {
namespace {

constexpr int PixelSize = 48;  // glyphs are drawn at this size
constexpr int Reach = 8;       // pixels from a letter's edge to where its field ends
constexpr int PictureWidth = 1024, FirstHeight = 256;
constexpr float Unit = 1.0f / (64 * PixelSize);  // of the library's lengths, in shares of the font size

FT_Library Library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    int reach = Reach;
    FT_Property_Set(made, "sdf", "spread", &reach);
    FT_Property_Set(made, "bsdf", "spread", &reach);
    return made;
  }();
  return library;
}

/// Marks that steer joining and direction, and draw nothing.
bool Steers(char32_t code) {
  return code == 0x200B || code == 0x200C || code == 0x200D || code == 0x200E || code == 0x200F ||
         (code >= 0x202A && code <= 0x202E) || (code >= 0x2066 && code <= 0x2069) || code == 0xFEFF;
}

}  // namespace

struct FontAsset::Faces {
  std::vector<Bytes> files;  // the library reads them as long as the faces live
  std::vector<FT_Face> faces;
  ~Faces() {
    for (FT_Face face : faces) FT_Done_Face(face);
  }
  void Open(std::vector<Bytes> from) {
    files = std::move(from);
    for (const Bytes& file : files) {
      FT_Face face = nullptr;
      if (FT_New_Memory_Face(Library(), file.data(), static_cast<FT_Long>(file.size()), 0, &face) != 0) continue;
      FT_Set_Pixel_Sizes(face, 0, PixelSize);
      faces.push_back(face);
    }
  }
  /// The first file that has the letter; marks go with the letter before them.
  int For(char32_t code, int before) const {
    if (Steers(code) || code == ' ') return before;
    for (size_t i = 0; i < faces.size(); ++i)
      if (FT_Get_Char_Index(faces[i], code)) return static_cast<int>(i);
    return before;
  }
};

FontAsset::FontAsset() : _faces(std::make_unique<Faces>()) {}
FontAsset::~FontAsset() = default;

Asset<FontAsset> FontAsset::Make(std::string name, std::vector<Bytes> files) {
  auto font = Asset<FontAsset>::Make();
  font->_name = name;
  font->_faces->Open(std::move(files));
  if (font->_faces->faces.empty()) {
    Log::Error("The font {} has no file that can be read", name);
    return nullptr;
  }
  const FT_Size_Metrics& metrics = font->_faces->faces[0]->size->metrics;
  font->_ascent = static_cast<float>(metrics.ascender) * Unit;
  font->_lineHeight = static_cast<float>(metrics.height) * Unit;
  font->_picture = Texture::Create(PictureWidth, FirstHeight);
  font->_picture->Fill({1, 1, 1, 0});
  font->_material = Material::Make(std::move(name), Shaders::Find("Text/DistanceField"));
  font->_material->SetTexture(Material::PictureKey(), font->_picture);
  return font;
}

void FontAsset::Shape(std::u32string_view line, bool rightToLeft, std::vector<ShapedGlyph>& glyphs) const {
  glyphs.clear();
  if (line.empty()) return;
  std::unique_ptr<raqm_t, decltype(&raqm_destroy)> shaper(raqm_create(), raqm_destroy);
  raqm_t* r = shaper.get();
  raqm_set_text(r, reinterpret_cast<const uint32_t*>(line.data()), line.size());
  raqm_set_par_direction(r, rightToLeft ? RAQM_DIRECTION_RTL : RAQM_DIRECTION_LTR);
  int face = _faces->For(line[0], 0);
  for (size_t from = 0, at = 1; at <= line.size(); ++at) {
    int next = at < line.size() ? _faces->For(line[at], face) : -1;
    if (next == face) continue;
    raqm_set_freetype_face_range(r, _faces->faces[face], from, at - from);
    from = at, face = next;
  }
  raqm_set_freetype_load_flags(r, FT_LOAD_NO_HINTING);
  size_t count = 0;
  raqm_glyph_t* shaped = raqm_layout(r) ? raqm_get_glyphs(r, &count) : nullptr;
  for (size_t i = 0; i < count; ++i) {
    const raqm_glyph_t& glyph = shaped[i];
    auto found = std::ranges::find(_faces->faces, glyph.ftface);
    bool silent = Steers(line[glyph.cluster]) && glyph.x_advance == 0;
    glyphs.push_back({silent ? -1 : static_cast<int>(found - _faces->faces.begin()), glyph.index,
                      static_cast<int>(glyph.cluster), static_cast<float>(glyph.x_advance) * Unit,
                      Vector2(static_cast<float>(glyph.x_offset), static_cast<float>(glyph.y_offset)) * Unit});
  }
}

const FontAsset::Glyph* FontAsset::GlyphOf(const ShapedGlyph& shaped) {
  if (shaped.face < 0) return nullptr;
  uint64_t key = static_cast<uint64_t>(shaped.face) << 32 | shaped.index;
  auto found = _glyphs.find(key);
  if (found == _glyphs.end()) found = _glyphs.emplace(key, Draw(shaped)).first;
  return found->second.pixels.width > 0 ? &found->second : nullptr;
}

FontAsset::Glyph FontAsset::Draw(const ShapedGlyph& shaped) {
  FT_Face face = _faces->faces[shaped.face];
  if (FT_Load_Glyph(face, shaped.index, FT_LOAD_NO_HINTING) != 0 || face->glyph->outline.n_points == 0) return {};
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_SDF) != 0) return {};
  const FT_Bitmap& field = face->glyph->bitmap;
  int width = static_cast<int>(field.width) + 2 * Reach, height = static_cast<int>(field.rows) + 2 * Reach;
  Vector2 at = Find(width, height);
  for (int y = 0; y < static_cast<int>(field.rows); ++y)
    for (int x = 0; x < static_cast<int>(field.width); ++x) {
      float value = static_cast<float>(field.buffer[y * field.pitch + x]) / 255;
      _picture->SetPixel(ToInt(at.x) + Reach + x, ToInt(at.y) + height - Reach - 1 - y, {1, 1, 1, value});
    }
  _picture->Upload();
  float left = static_cast<float>(face->glyph->bitmap_left - Reach),
        top = static_cast<float>(face->glyph->bitmap_top + Reach);
  Rect pixels{at.x, at.y, static_cast<float>(width), static_cast<float>(height)};
  return {pixels,
          {left / PixelSize, (top - pixels.height) / PixelSize, pixels.width / PixelSize, pixels.height / PixelSize}};
}

/// Room in the picture, which grows when it is full.
Vector2 FontAsset::Find(int width, int height) {
  if (_x + width > PictureWidth) _x = 0, _y += std::exchange(_row, 0);
  while (_y + height > _picture->Height()) {
    _picture->Resize(PictureWidth, _picture->Height() * 2, {1, 1, 1, 0});
    ++_pictureState;
  }
  _row = std::max(_row, height);
  return {static_cast<float>(std::exchange(_x, _x + width)), static_cast<float>(_y)};
}

}  // namespace engine
