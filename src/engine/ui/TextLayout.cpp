#include "engine/ui/TextLayout.h"

#include <charconv>

#include "engine/files/text/Text.h"
#include "engine/ui/Fonts.h"

namespace engine {
namespace {

bool IsRightToLeft(char32_t code) {
  bool inNumber = (code >= 0x0660 && code <= 0x066C) || (code >= 0x06F0 && code <= 0x06F9);
  return !inNumber && ((code >= 0x0590 && code <= 0x08FF) || (code >= 0xFB1D && code <= 0xFDFF) ||
                       (code >= 0xFE70 && code <= 0xFEFC));
}

/// Returns a glyph's width as a fraction of the text's font size. Bold letters are wider. Right-to-left letters are
/// not, because they are joined and must touch.
float Advance(const ShapedGlyph& glyph, const TaggedText& text, int letter) {
  constexpr float BoldRoom = 0.05f;
  const LetterStyle& style = text.styles[letter];
  bool wider = style.bold && glyph.advance > 0 && !IsRightToLeft(text.letters[letter]);
  return (glyph.advance + (wider ? BoldRoom : 0)) * style.size;
}

/// Returns true if this character runs from right to left. Spaces and punctuation marks use the direction of their
/// neighbours, or else of the whole text.
bool RunsRightToLeft(const TaggedText& text, int letter) {
  auto decides = [](char32_t code) {
    bool isSign = (code >= 0x2000 && code <= 0x206F) || (code < 0x80 && !std::isalnum(static_cast<int>(code)));
    return !isSign;
  };
  auto before = std::find_if(text.letters.rend() - letter - 1, text.letters.rend(), decides);
  auto after = std::find_if(text.letters.begin() + letter, text.letters.end(), decides);
  if (before == text.letters.rend() || after == text.letters.end()) return text.rightToLeft;
  return IsRightToLeft(*before) || IsRightToLeft(*after);
}

bool IsLatin(char32_t code) { return (code | 0x20) >= U'a' && (code | 0x20) <= U'z'; }

/// Replaces the digits 0 to 9 with those of the language, but not in a text with Latin letters, such as a name or an
/// id. In a quantity such as "x3", the x becomes a multiplication sign, and is not a letter.
void LocalizeDigits(std::u32string& letters, bool rightToLeft) {
  const bool isCount =
      letters.size() > 1 && letters[0] == U'x' && letters.find_first_not_of(U"0123456789", 1) == letters.npos;
  if (isCount) letters[0] = U'\u00D7';
  if (!rightToLeft && std::ranges::any_of(letters, IsLatin)) return;
  for (char32_t& code : letters)
    if (code >= U'0' && code <= U'9') code += Fonts::ZeroDigit() - U'0';
}

/// Returns the cost of ending a line at this space: 0 after a sentence, and most if a short word would be separated
/// from the word that it belongs to.
float CostOfBreak(std::u32string_view letters, size_t blank) {
  constexpr float AfterComma = 0.02f, AfterWord = 0.08f, AfterSmallWord = 0.2f;
  auto leansBack = [](std::u32string_view word) { return word == U"رو" || word == U"را" || word == U"هم"; };
  const char32_t last = letters[blank - 1];
  if (std::u32string_view(U".!?؟…:").find(last) != std::u32string_view::npos) return 0;
  if (last == U',' || last == U'،') return AfterComma;
  auto wordAt = [&](size_t from) { return letters.substr(from, letters.find_first_of(U" \n", from) - from); };
  const std::u32string_view word = wordAt(letters.find_last_of(U" \n", blank - 1) + 1), next = wordAt(blank + 1);
  const bool leansOn = last == U'\u0650' || last == U'\u0654';  // a vowel that links the word to the next one
  if (leansOn || leansBack(next)) return AfterSmallWord;
  return word.size() > 2 || leansBack(word) ? AfterWord : AfterSmallWord;
}

std::optional<Colour> ParseHexColour(std::string_view text) {
  uint32_t value = 0;
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
  if (std::from_chars(text.data() + 1, text.data() + text.size(), value, 16).ptr != text.data() + text.size())
    return {};
  if (text.size() == 7) value = value << 8 | 0xff;
  auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
  return Colour{channel(24), channel(16), channel(8), channel(0)};
}

/// The tags that are open, the innermost last. They can be closed in any order.
class OpenTags {
 public:
  explicit OpenTags(float fontSize) : _fontSize(fontSize) {}
  LetterStyle CurrentStyle() const {
    LetterStyle now;
    for (const Open& open : _openTags) {
      if (open.name == "color") {
        now.colour = open.style.colour;
        now.ownColour = true;
      }
      if (open.name == "size") now.size = open.style.size;
      now.bold |= open.style.bold;
      now.italic |= open.style.italic;
    }
    return now;
  }
  /// Opens or closes a tag. Returns false if the text is not a tag.
  bool ApplyTag(std::string_view tag) {
    if (tag.starts_with('/')) return CloseTag(tag.substr(1));
    size_t equals = tag.find('=');
    std::string_view name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
    if (value.size() > 1 && value.front() == '"') value = value.substr(1, value.size() - 2);
    LetterStyle style;
    if (name == "color") {
      auto colour = ParseHexColour(value);
      if (!colour) return false;
      style.colour = *colour;
    } else if (name == "size") {
      float size = 0;
      if (std::from_chars(value.data(), value.data() + value.size(), size).ec != std::errc() || size <= 0) return false;
      style.size = size / _fontSize;
    } else if (name == "b" && value.empty()) {
      style.bold = true;
    } else if (name == "i" && value.empty()) {
      style.italic = true;
    } else {
      return false;
    }
    _openTags.push_back({std::string(name), style});
    return true;
  }

 private:
  struct Open {
    std::string name;
    LetterStyle style;
  };
  bool CloseTag(std::string_view name) {
    auto last = std::ranges::find(_openTags.rbegin(), _openTags.rend(), name, &Open::name);
    if (last == _openTags.rend()) return false;
    _openTags.erase(std::next(last).base());
    return true;
  }
  std::vector<Open> _openTags;
  float _fontSize;
};

}  // namespace

void TaggedText::Read(std::string_view text, float fontSize, bool withTags) {
  letters.clear();
  styles.clear();
  const std::optional<std::string> reworded = withTags ? Fonts::ApplyTextReplacer(text) : std::nullopt;
  if (reworded) text = *reworded;
  OpenTags tags(fontSize);
  size_t from = 0;
  auto add = [&](size_t to) {
    for (std::string_view part = text.substr(0, to); from < to;)
      if (char32_t code = NextCharacter(part, from); code != U'\r') letters += code == U'\t' ? U' ' : code;
    styles.resize(letters.size(), tags.CurrentStyle());
  };
  for (size_t at = text.find('<'); withTags && at != text.npos; at = text.find('<', at + 1)) {
    size_t end = text.find('>', at);
    if (end == text.npos) break;
    add(at);  // the text before the tag still has the old style
    if (tags.ApplyTag(text.substr(at + 1, end - at - 1))) from = end + 1;
  }
  add(text.size());
  rightToLeft =
      std::ranges::any_of(letters, IsRightToLeft) && (Fonts::IsRightToLeft() || std::ranges::none_of(letters, IsLatin));
  ownColours = std::ranges::any_of(styles, &LetterStyle::ownColour);
  LocalizeDigits(letters, rightToLeft);
}

void TextLayout::LayOut(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing, float width,
                        bool evenLines) {
  BreakLines(text, font, fontSize, lineSpacing, width, evenLines);
  for (Line& line : lines) {
    PlaceGlyphs(line, text, font, fontSize);
    size.x = std::max(size.x, line.width);
  }
}

void TextLayout::BreakLines(const TaggedText& text, const FontAsset& font, float fontSize, float lineSpacing,
                            float width, bool evenLines) {
  glyphs.clear();
  lines.clear();
  size = {};
  widestWord = 0;
  for (size_t from = 0, end; from <= text.letters.size(); from = end + 1) {
    end = std::min(text.letters.find(U'\n', from), text.letters.size());
    const size_t firstLine = lines.size();
    if (width > 0)
      BreakParagraph(text, font, fontSize, static_cast<int>(from), static_cast<int>(end), width);
    else
      AddLine(text, static_cast<int>(from), static_cast<int>(end));
    if (evenLines) BalanceLines(text, static_cast<int>(from), static_cast<int>(end), width, firstLine);
  }
  for (Line& line : lines) {
    line.top = -size.y;
    size.y += (font.LineHeight() * line.size + lineSpacing / 100) * fontSize;
  }
  size.y -= lineSpacing / 100 * fontSize;  // there is no line spacing below the last line
}

void TextLayout::BreakParagraph(const TaggedText& text, const FontAsset& font, float fontSize, int from, int end,
                                float width) {
  _widths.assign(end - from, 0);  // shape the whole paragraph, because a letter's width changes when it is joined
  for (const ShapedGlyph& glyph : font.Shape(text.Part(from, end), text.rightToLeft))
    _widths[glyph.letter] += Advance(glyph, text, from + glyph.letter) * fontSize;
  int begin = from, breakAt = -1;
  float sum = 0, word = 0;
  for (int at = from; at < end; ++at) {
    sum += _widths[at - from];
    word = text.letters[at] == U' ' ? 0 : word + _widths[at - from];
    widestWord = std::max(widestWord, word);
    if (text.letters[at] == U' ') {
      breakAt = at;
    } else if (sum > width + Slack && breakAt >= begin) {
      AddLine(text, begin, breakAt);
      begin = breakAt + 1;
      sum = 0;
      for (int back = begin; back <= at; ++back) sum += _widths[back - from];
    }
    // A line can't begin with a character without a width, such as a vowel mark. It stays with the letter before it.
    bool begins = _widths[at - from] > 0 && text.letters[at] != U' ';
    if (sum > width + Slack && begins && at > begin) {  // the word is wider than a whole line
      AddLine(text, begin, at);
      begin = at;
      sum = _widths[at - from];
    }
  }
  AddLine(text, begin, end);
}

/// Balances the lines of a paragraph. Of all ways to break it into the same number of lines, it uses the one with the
/// lowest cost: lines of similar length that end where a reader would pause.
void TextLayout::BalanceLines(const TaggedText& text, int from, int end, float width, size_t firstLine) {
  constexpr size_t MaxWords = 80;  // longer paragraphs are not balanced
  const int count = static_cast<int>(lines.size() - firstLine);
  auto breaksWord = [](const Line& line, const Line& next) { return line.to == next.from; };
  if (count < 2 || std::ranges::adjacent_find(lines.begin() + firstLine, lines.end(), breaksWord) != lines.end())
    return;

  _breakPoints.assign(1, {.at = from - 1});
  float sum = 0;
  for (int at = from; at < end; ++at) {
    const float before = std::exchange(sum, sum + _widths[at - from]);
    if (text.letters[at] == U' ' && at > from) _breakPoints.push_back({at, before, sum, CostOfBreak(text.letters, at)});
  }
  _breakPoints.push_back({.at = end, .sum = sum});
  const int stops = static_cast<int>(_breakPoints.size());
  if (_breakPoints.size() > MaxWords) return;

  constexpr float Never = 1e9f;
  const float mean = sum / static_cast<float>(count);
  _bestBreaks.assign(static_cast<size_t>(count + 1) * stops, {.cost = Never});
  _bestBreaks[0].cost = 0;
  auto way = [&](int line, int stop) -> Way& { return _bestBreaks[line * stops + stop]; };
  for (int line = 1; line <= count; ++line)
    for (int stop = line; stop < stops; ++stop)
      for (int before = stop - 1; before >= line - 1; --before) {
        const float length = _breakPoints[stop].sum - _breakPoints[before].next;
        if (length > width + Slack) break;
        const float uneven = (length - mean) / width;
        const float cost = way(line - 1, before).cost + uneven * uneven + _breakPoints[stop].cost;
        if (cost < way(line, stop).cost) way(line, stop) = {cost, before};
      }
  if (way(count, stops - 1).cost >= Never) return;

  for (int line = count, stop = stops - 1; line > 0; --line) {
    const int before = way(line, stop).before;
    SetLine(lines[firstLine + line - 1], text, _breakPoints[before].at + 1, _breakPoints[stop].at);
    stop = before;
  }
}

void TextLayout::AddLine(const TaggedText& text, int from, int to) { SetLine(lines.emplace_back(), text, from, to); }

void TextLayout::SetLine(Line& line, const TaggedText& text, int from, int to) {
  while (to > from && text.letters[to - 1] == U' ') --to;
  line = {.from = from, .to = to};
  for (int at = from; at < to; ++at) line.size = std::max(line.size, text.styles[at].size);
}

Vector2 TextLayout::Origin(const Line& line, const FontAsset& font, float fontSize, const Rect& area,
                           Vector2 alignment) const {
  float top = area.y + size.y + (area.height - size.y) * alignment.y;
  return {area.x + (area.width - line.width) * alignment.x, top + line.top - font.Ascent() * fontSize * line.size};
}

float TextLayout::CaretOffset(const Line& line, const TaggedText& text, float fontSize, int letters) const {
  constexpr float Blank = 0.26f;
  if (letters > line.to) {
    float blanks = static_cast<float>(letters - line.to) * Blank * fontSize;
    return text.rightToLeft ? -blanks : line.width + blanks;
  }
  // Find the last letter before the caret that has a glyph, because two letters may share one glyph. The caret is at
  // the end of that glyph.
  int last = -1;
  float left = 0, right = 0;
  for (const PlacedGlyph& placed : std::span(glyphs).subspan(line.first, line.count)) {
    int letter = placed.glyph.letter;
    if (letter >= letters || letter < last || placed.glyph.advance <= 0) continue;
    float from = placed.pen.x, to = from + Advance(placed.glyph, text, letter) * fontSize;
    bool another = std::exchange(last, letter) != letter;
    left = another ? from : std::min(left, from);
    right = another ? to : std::max(right, to);
  }
  if (last < 0) return text.rightToLeft ? line.width : 0;
  return RunsRightToLeft(text, last) ? left : right;
}

bool TextLayout::ComputeCorners(const PlacedGlyph& placed, FontAsset& font, float fontSize, const LetterStyle& style,
                                Vector2 origin, std::array<Vertex, 4>& corners) {
  constexpr float Slant = 0.2f;
  const FontAsset::Glyph* glyph = font.GlyphOf(placed.glyph);
  if (!glyph) return false;
  float scale = fontSize * style.size;
  Vector2 picture(static_cast<float>(font.Picture()->Width()), static_cast<float>(font.Picture()->Height()));
  Vector2 low = origin + placed.pen + Vector2(glyph->place.x, glyph->place.y) * scale;
  Vector2 high = low + Vector2(glyph->place.width, glyph->place.height) * scale;
  const Rect& pixels = glyph->pixels;
  Rect uv{pixels.x / picture.x, pixels.y / picture.y, pixels.width / picture.x, pixels.height / picture.y};
  corners[0] = {low, {uv.x, uv.y}};
  corners[1] = {{low.x, high.y}, {uv.x, uv.Top()}};
  corners[2] = {high, {uv.Right(), uv.Top()}};
  corners[3] = {{high.x, low.y}, {uv.Right(), uv.y}};
  for (Vertex& corner : corners) {
    if (style.italic) corner.position.x += (corner.position.y - origin.y) * Slant;
    corner.uv2.y = style.bold ? 1 : 0;
    corner.SetColour(style.colour);
  }
  return true;
}

void TextLayout::PlaceGlyphs(Line& line, const TaggedText& text, const FontAsset& font, float fontSize) {
  line.first = static_cast<int>(glyphs.size());
  for (ShapedGlyph glyph : font.Shape(text.Part(line.from, line.to), text.rightToLeft)) {
    glyph.letter += line.from;
    glyphs.push_back({glyph, Vector2(line.width, 0) + glyph.offset * text.styles[glyph.letter].size * fontSize});
    line.width += Advance(glyph, text, glyph.letter) * fontSize;
  }
  line.count = static_cast<int>(glyphs.size()) - line.first;
}

}  // namespace engine
