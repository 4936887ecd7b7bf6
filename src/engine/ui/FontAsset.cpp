#include "engine/ui/FontAsset.h"

#include <ft2build.h>
#include FT_BBOX_H
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <fribidi.h>
#include <hb-ft.h>

#include <map>
#include <numeric>

#include "engine/draw/Missing.h"
#include "engine/ui/DistanceField.h"

namespace engine {
namespace {

constexpr int PixelSize = 48;                             // glyphs are drawn at this size
constexpr int Reach = 8;                                  // pixels from a letter's edge to where its field ends
constexpr int Room = 2 * Reach;                           // around a letter
constexpr int PictureWidth = 1024, PictureHeight = 2048;  // some 450 letters; growing would hold up a frame
constexpr size_t MostLines = 500;                         // that are kept
constexpr float Unit = 1.0f / (64 * PixelSize);           // of the library's lengths, in shares of the font size

FT_Library Library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

/// Takes a letter's outline apart into straight sides, too short to be told from its curves.
struct OutlineReader {
  DistanceField& field;
  Vector2 corner;  // the picture's, seen from the pen
  Vector2 at;

  void Read(FT_Outline& outline) {
    FT_Outline_Funcs steps{
        .move_to = [](const FT_Vector* to, void* self) { return Of(self).at = Of(self).Place(to), 0; },
        .line_to = [](const FT_Vector* to, void* self) { return Of(self).GoTo(Of(self).Place(to)), 0; },
        .conic_to = [](const FT_Vector* over, const FT_Vector* to,
                       void* self) { return Of(self).Bend(Of(self).Place(over), Of(self).Place(to)), 0; },
        .cubic_to =
            [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* self) {
              return Of(self).Bend(Of(self).Place(a), Of(self).Place(b), Of(self).Place(to)), 0;
            },
        .shift = 0,
        .delta = 0};
    FT_Outline_Decompose(&outline, &steps, this);
  }

 private:
  static OutlineReader& Of(void* self) { return *static_cast<OutlineReader*>(self); }
  Vector2 Place(const FT_Vector* point) const {
    return Vector2(static_cast<float>(point->x), static_cast<float>(point->y)) / 64 - corner;
  }
  void GoTo(Vector2 next) { field.AddSide(std::exchange(at, next), next); }
  void Bend(Vector2 over, Vector2 end) { Bend(at + (over - at) * 2 / 3, end + (over - end) * 2 / 3, end); }
  void Bend(Vector2 a, Vector2 b, Vector2 end) {
    constexpr float Flat = 0.05f;  // pixels
    Vector2 start = at, bend = start - a * 2 + b, other = a - b * 2 + end;
    float most = std::sqrt(std::max(Vector2::Dot(bend, bend), Vector2::Dot(other, other)));
    int steps = static_cast<int>(std::sqrt(0.75f * most / Flat)) + 1;
    for (int step = 1; step <= steps; ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps), u = 1 - t;
      GoTo(start * (u * u * u) + a * (3 * u * u * t) + b * (3 * u * t * t) + end * (t * t * t));
    }
  }
};

/// Marks that steer joining, direction and kinds of letters, and draw nothing.
bool Steers(char32_t code) {
  return code == 0x200B || code == 0x200C || code == 0x200D || code == 0x200E || code == 0x200F ||
         (code >= 0x202A && code <= 0x202E) || (code >= 0x2066 && code <= 0x2069) ||
         (code >= 0xFE00 && code <= 0xFE0F) || code == 0xFEFF;
}

/// Letters next to each other that are joined in one go.
struct Run {
  int from = 0, count = 1, face = 0;
  hb_script_t script = HB_SCRIPT_COMMON;
  FriBidiLevel level = 0;  // odd ones run leftwards

  bool Takes(const Run& letter) const {
    int next = FRIBIDI_LEVEL_IS_RTL(level) ? from - 1 : from + count;
    return letter.from == next && letter.face == face && letter.script == script && letter.level == level;
  }
};

/// Signs, blanks and marks belong to the script before them, or else to the first.
void FindScripts(std::u32string_view line, std::vector<Run>& letters) {
  hb_script_t last = HB_SCRIPT_COMMON;
  for (size_t at = 0; at < line.size(); ++at) {
    hb_script_t own = hb_unicode_script(hb_unicode_funcs_get_default(), line[at]);
    if (own != HB_SCRIPT_COMMON && own != HB_SCRIPT_INHERITED && std::exchange(last, own) == HB_SCRIPT_COMMON)
      for (Run& first : std::span(letters).first(at)) first.script = own;
    letters[at].script = last;
  }
}

/// Makes runs of single letters, and sets them from left to right.
std::vector<Run> RunsOf(std::u32string_view line, bool rightToLeft, std::vector<Run> letters) {
  const auto* codes = reinterpret_cast<const FriBidiChar*>(line.data());
  const auto count = static_cast<FriBidiStrIndex>(line.size());
  std::vector<FriBidiCharType> kinds(count);
  std::vector<FriBidiBracketType> brackets(count);
  std::vector<FriBidiLevel> levels(count);
  std::vector<FriBidiStrIndex> order(count);
  std::iota(order.begin(), order.end(), 0);
  FriBidiParType way = rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
  fribidi_get_bidi_types(codes, count, kinds.data());
  fribidi_get_bracket_types(codes, count, kinds.data(), brackets.data());
  if (!fribidi_get_par_embedding_levels_ex(kinds.data(), brackets.data(), count, &way, levels.data()) ||
      !fribidi_reorder_line(0, kinds.data(), count, 0, way, levels.data(), nullptr, order.data()))
    return {};
  FindScripts(line, letters);
  std::vector<Run> runs;
  for (int at : order) {
    letters[at].level = levels[at];
    if (runs.empty() || !runs.back().Takes(letters[at]))
      runs.push_back(letters[at]);
    else
      runs.back().from = std::min(runs.back().from, at), ++runs.back().count;
  }
  return runs;
}

}  // namespace

struct FontAsset::Letters {
  std::vector<Bytes> files;  // the library reads them as long as the faces live
  std::vector<FT_Face> faces;
  std::vector<hb_font_t*> joiners;  // one a face; each keeps the rules that it has read, which take long to find
  Asset<Texture> picture;
  int pictureState = 0;

  explicit Letters(std::vector<Bytes> from) : files(std::move(from)) {
    for (const Bytes& file : files) {
      FT_Face face = nullptr;
      if (FT_New_Memory_Face(Library(), file.data(), static_cast<FT_Long>(file.size()), 0, &face) != 0) {
        Log::Warning("A font file is damaged");
        continue;
      }
      FT_Set_Pixel_Sizes(face, 0, PixelSize);
      faces.push_back(face);
      joiners.push_back(hb_ft_font_create(face, nullptr));
      hb_ft_font_set_load_flags(joiners.back(), FT_LOAD_NO_HINTING);
    }
    if (faces.empty()) return;
    picture = Asset<Texture>::Make(
        engine::Picture{PictureWidth, PictureHeight, Bytes(PictureWidth * PictureHeight), PixelForm::Alphas});
  }
  ~Letters() {
    for (hb_font_t* joiner : joiners) hb_font_destroy(joiner);
    for (FT_Face face : faces) FT_Done_Face(face);
  }
  /// Those of a font with the same files, if there is one.
  static Shared<Letters> Of(std::vector<Bytes> files) {
    static std::vector<std::weak_ptr<Letters>> known;
    std::erase_if(known, [](const auto& letters) { return letters.expired(); });
    for (const auto& letters : known)
      if (Shared<Letters> same = letters.lock(); same->files == files) return same;
    auto made = std::make_shared<Letters>(std::move(files));
    known.push_back(made);
    return made;
  }

  const std::vector<ShapedGlyph>& Shape(std::u32string_view line, bool rightToLeft);
  const Glyph& GlyphOf(const ShapedGlyph& shaped);

 private:
  using Lines = std::map<std::u32string, std::vector<ShapedGlyph>, std::less<>>;
  int For(char32_t code, int before) const;
  std::vector<ShapedGlyph> ShapeNew(std::u32string_view line, bool rightToLeft) const;
  void Join(std::u32string_view line, const Run& run, std::vector<ShapedGlyph>& glyphs) const;
  Glyph Draw(const ShapedGlyph& shaped);
  Vector2 Find(int width, int height);
  void BeginAnew();

  std::unordered_map<uint64_t, Glyph> _glyphs;
  std::array<Lines, 2> _lines;  // from left to right, and from right to left
  DistanceField _field;
  int _x = 0, _y = 0, _row = 0;  // where the next glyph goes
};

Asset<FontAsset> FontAsset::Make(std::string name, std::vector<Bytes> files) {
  Shared<Letters> letters = Letters::Of(std::move(files));
  if (letters->faces.empty()) {
    Log::Error("The font {} has no file that can be read", name);
    return nullptr;
  }
  auto font = Asset<FontAsset>::Make();
  const FT_Size_Metrics& metrics = letters->faces[0]->size->metrics;
  font->_ascent = static_cast<float>(metrics.ascender) * Unit;
  font->_lineHeight = static_cast<float>(metrics.height) * Unit;
  font->_name = name;
  font->_material = Material::Make(std::move(name), Shaders::Find("Text/DistanceField"));
  font->_material->SetTexture(Material::PictureKey(), letters->picture);
  font->_letters = std::move(letters);
  return font;
}

const Asset<Texture>& FontAsset::Picture() const { return _letters->picture; }
int FontAsset::PictureState() const { return _letters->pictureState; }
const std::vector<ShapedGlyph>& FontAsset::Shape(std::u32string_view line, bool rightToLeft) const {
  return _letters->Shape(line, rightToLeft);
}
const FontAsset::Glyph* FontAsset::GlyphOf(const ShapedGlyph& shaped) {
  if (shaped.face < 0) return nullptr;
  const Glyph& glyph = _letters->GlyphOf(shaped);
  return glyph.pixels.width > 0 ? &glyph : nullptr;
}

/// The first file that has the letter; marks go with the letter before them.
int FontAsset::Letters::For(char32_t code, int before) const {
  if (Steers(code) || code == ' ') return before;
  for (size_t i = 0; i < faces.size(); ++i)
    if (FT_Get_Char_Index(faces[i], code)) return static_cast<int>(i);
  LogMissing("letter", fmt::format("U+{:04X}", static_cast<uint32_t>(code)));
  return before;
}

const std::vector<ShapedGlyph>& FontAsset::Letters::Shape(std::u32string_view line, bool rightToLeft) {
  Lines& lines = _lines[rightToLeft];
  auto found = lines.find(line);
  if (found != lines.end()) return found->second;
  if (lines.size() >= MostLines) lines.clear();
  return lines.emplace(line, ShapeNew(line, rightToLeft)).first->second;
}

std::vector<ShapedGlyph> FontAsset::Letters::ShapeNew(std::u32string_view line, bool rightToLeft) const {
  std::vector<ShapedGlyph> glyphs;
  if (line.empty()) return glyphs;
  std::vector<Run> letters;
  for (int face = 0; char32_t code : line)
    letters.push_back({.from = static_cast<int>(letters.size()), .face = face = For(code, face)});
  for (const Run& run : RunsOf(line, rightToLeft, std::move(letters))) Join(line, run, glyphs);
  return glyphs;
}

void FontAsset::Letters::Join(std::u32string_view line, const Run& run, std::vector<ShapedGlyph>& glyphs) const {
  std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> kept(hb_buffer_create(), hb_buffer_destroy);
  hb_buffer_t* buffer = kept.get();
  hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(line.data()), static_cast<int>(line.size()), run.from,
                      run.count);
  hb_buffer_set_script(buffer, run.script);
  hb_buffer_set_direction(buffer, FRIBIDI_LEVEL_IS_RTL(run.level) ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_flags(buffer, static_cast<hb_buffer_flags_t>(HB_BUFFER_FLAG_BOT | HB_BUFFER_FLAG_EOT));
  hb_shape(joiners[run.face], buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* shaped = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
  for (unsigned i = 0; i < count; ++i) {
    const hb_glyph_position_t& place = places[i];
    bool silent = Steers(line[shaped[i].cluster]) && place.x_advance == 0;
    glyphs.push_back({silent ? -1 : run.face, shaped[i].codepoint, static_cast<int>(shaped[i].cluster),
                      static_cast<float>(place.x_advance) * Unit,
                      Vector2(static_cast<float>(place.x_offset), static_cast<float>(place.y_offset)) * Unit});
  }
}

const FontAsset::Glyph& FontAsset::Letters::GlyphOf(const ShapedGlyph& shaped) {
  uint64_t key = static_cast<uint64_t>(shaped.face) << 32 | shaped.index;
  auto found = _glyphs.find(key);
  if (found == _glyphs.end()) found = _glyphs.emplace(key, Draw(shaped)).first;
  return found->second;
}

FontAsset::Glyph FontAsset::Letters::Draw(const ShapedGlyph& shaped) {
  FT_Face face = faces[shaped.face];
  if (FT_Load_Glyph(face, shaped.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  FT_Outline& outline = face->glyph->outline;
  FT_BBox box;
  if (outline.n_points == 0 || FT_Outline_Get_BBox(&outline, &box) != 0) return {};
  int left = static_cast<int>(box.xMin >> 6) - Room, right = static_cast<int>(box.xMax >> 6) + 1 + Room;
  int low = static_cast<int>(box.yMin >> 6) - Room, top = static_cast<int>(box.yMax >> 6) + 1 + Room;
  Rect place(static_cast<float>(left), static_cast<float>(low), static_cast<float>(right - left),
             static_cast<float>(top - low));
  _field.Begin(right - left, top - low, Reach);
  OutlineReader{_field, {place.x, place.y}, {}}.Read(outline);
  Vector2 at = Find(right - left, top - low);
  picture->SetAlpha(ToInt(at.x), ToInt(at.y), right - left, _field.Finish());
  return {{at.x, at.y, place.width, place.height},
          {place.x / PixelSize, place.y / PixelSize, place.width / PixelSize, place.height / PixelSize}};
}

/// A place in the picture.
Vector2 FontAsset::Letters::Find(int width, int height) {
  if (_x + width > PictureWidth) _x = 0, _y += std::exchange(_row, 0);
  if (_y + height > PictureHeight) BeginAnew();
  _row = std::max(_row, height);
  return {static_cast<float>(std::exchange(_x, _x + width)), static_cast<float>(_y)};
}

/// When the picture is full: of all letters ever shown, few are on the screen.
void FontAsset::Letters::BeginAnew() {
  ++pictureState;
  picture->SetAlpha(0, 0, PictureWidth, Bytes(PictureWidth * PictureHeight));
  _glyphs.clear();
  _x = _y = _row = 0;
}

}  // namespace engine
