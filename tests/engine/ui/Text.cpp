/*
 * Checks text on its way from tags to pixels. TaggedText::Read turns a string with tags into
 * letters with one style each, TextLayout shapes these with a FontAsset and places the glyphs in
 * lines, and RichText or PlainText make a mesh of them. The glyphs of a line are stored from left
 * to right, but each keeps the index of its letter in the text, which lets the tests check
 * right-to-left order. Digits and direction are global settings in Fonts, so they must be set
 * before the text is read or shaped. The picture tests draw in a small window and read its pixels
 * back.
 */
#include <filesystem>
#include <fstream>

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/assets/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DistanceField.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Gui.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ShapedLines.h"
#include "engine/ui/TextGraphic.h"

namespace {

// The tests load their fonts from this folder, so the Noto fonts must be installed there.
const char* const NotoSans = "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf";

struct TextTest : EngineTest {
  Asset<FontAsset> font;
  // The order of the files matters: the same two files the other way round give a font with
  // another glyph picture, as FontsWithSameFilesShareGlyphAtlas checks.
  void SetUp() override {
    EngineTest::SetUp();
    std::vector<Bytes> files;
    for (const char* name : {"NotoSansArabic-Bold", "NotoSans-Bold"})
      files.push_back(*Files::Read(std::string("/usr/share/fonts/truetype/noto/") + name + ".ttf"));
    font = FontAsset::Make("Test", std::move(files));
  }
  // Lays out text at size 30. Sizes in tags are stored as factors of this, so <size=60> becomes 2.
  // A width of 0 means no limit, and lines then end only at the line breaks in the text.
  TextLayout Set(std::string_view text, float width = 0) {
    TaggedText tagged;
    TextLayout lines;
    tagged.Read(text, 30);
    lines.LayOut(tagged, *font, 30, 0, width);
    return lines;
  }
  /// Returns the position in the text of each glyph's letter, from the left glyph to the right one.
  static std::vector<int> LetterIndices(const TextLayout& lines) {
    std::vector<int> letters;
    for (auto& placed : lines.glyphs) letters.push_back(placed.glyph.letter);
    return letters;
  }
  // Lists the glyph numbers from left to right. A joined letter can have another glyph than a
  // separate one, so equal lists mean that the letters are joined in the same way.
  static std::vector<uint32_t> Shapes(const TextLayout& lines) {
    std::vector<uint32_t> shapes;
    for (auto& placed : lines.glyphs) shapes.push_back(placed.glyph.index);
    return shapes;
  }
};

TEST_F(TextTest, NumbersAllocateNothingAndMatchNormalShaping) {
  for (auto [zero, other] : {std::pair(U'0', U'۰'), std::pair(U'۰', U'0')}) {
    for (char32_t number = 0; number < 600; ++number) {
      // The last two digits of the number become the digits of the text, and its hundreds choose
      // the mark. 457 gives 5, 7 and the mark at 4 % 3 = 1, a comma, so the text is "57,5".
      const char32_t first = zero + number / 10 % 10, second = zero + number % 10, mark = U":,٬"[number / 100 % 3];
      const std::u32string alone{first, second, mark, first};
      // The marks repeat after 300 numbers, so each of them is tried in both directions.
      const bool rightToLeft = number >= 300;
      for (const std::u32string& line : {alone, alone + U" روز", U"مرحلهٔ " + alone, U"Day " + alone + U"."}) {
        // For lines that only differ in their digits, the cache shapes the text once. It must return the same glyphs as
        // normal shaping. The cache only handles the digits of the current language, so setting another zero digit
        // switches it off.
        Fonts::SetZeroDigit(other);
        // This is a copy, because the cache is cleared and filled again before the comparison.
        const std::vector<ShapedGlyph> expected = font->Shape(line, rightToLeft);
        Fonts::SetZeroDigit(zero);
        ShapedLines::ClearCache();
        std::u32string noughts = line;
        // The subtraction is unsigned, so a code below the zero digit wraps to a huge number, and
        // one comparison is enough to find the ten digits.
        std::ranges::replace_if(noughts, [zero](char32_t code) { return code - zero < 10; }, zero);
        // Fills the cache with the same line, but with a zero for each digit. The real line then
        // differs in its digits alone and must be shaped without allocating.
        font->Shape(noughts, rightToLeft);
        EXPECT_EQ(Allocations([&] { font->Shape(line, rightToLeft); }), 0);
        const std::vector<ShapedGlyph>& shaped = font->Shape(line, rightToLeft);
        ASSERT_EQ(shaped.size(), expected.size());
        for (size_t at = 0; at < shaped.size(); ++at) {
          EXPECT_EQ(std::tie(shaped[at].face, shaped[at].index, shaped[at].letter, shaped[at].advance),
                    std::tie(expected[at].face, expected[at].index, expected[at].letter, expected[at].advance));
          EXPECT_EQ(shaped[at].offset, expected[at].offset);
        }
      }
    }
  }
}

// U+FE0F and U+20E3 after a digit ask for a keycap emoji. The digit must be shown as usual here,
// and the two signs must add no width.
TEST_F(TextTest, DigitWithKeycapSignIsShownOnce) {
  Fonts::SetZeroDigit(U'۰');
  EXPECT_EQ(Set("علی7\uFE0F\u20E3").size.x, Set("علی7").size.x);
}

TEST_F(TextTest, ReadsKnownTagsAndShowsAllOthers) {
  TaggedText text;
  text.Read("a<color=#ff0000>b<b>c</b></color><size=60>d</size><u>e < f", 30);
  // Unknown tags and a lone '<' stay in the text as letters. Styles have the indices of the
  // letters that are left, so styles[3] belongs to 'd', with a size of 60 / 30 = 2.
  EXPECT_EQ(text.letters, U"abcd<u>e < f");
  EXPECT_EQ(text.styles[1].colour, (Colour{1, 0, 0, 1}));
  EXPECT_TRUE(text.styles[2].bold);
  EXPECT_EQ(text.styles[3].size, 2);
  EXPECT_EQ(text.styles[4], LetterStyle());
  text.Read("<b>a<color=#ff0000>b</b>c</color>d</i>", 30);  // the tags are closed in the wrong order
  EXPECT_EQ(text.letters, U"abcd</i>");
  // The </b> ends the bold style although the colour was opened after it, so 'c' is no longer bold
  // but still red. The </i> has no opening tag and is shown.
  EXPECT_FALSE(text.styles[2].bold);
  EXPECT_EQ(text.styles[2].colour, (Colour{1, 0, 0, 1}));
  EXPECT_EQ(text.styles[3], LetterStyle());
}

TEST_F(TextTest, FontWithMissingCharactersStillShowsNumbers) {
  Asset<FontAsset> latin = FontAsset::Make("Latin", {*Files::Read(NotoSans)});
  EXPECT_EQ(latin->Shape(U"12:30", false).size(), 5u);
}

TEST_F(TextTest, PersianTextRunsRightToLeftAroundNumbers) {
  EXPECT_EQ(LetterIndices(Set("روز")), (std::vector{2, 1, 0}));
  EXPECT_EQ(LetterIndices(Set("12 روز")), (std::vector{5, 4, 3, 2, 0, 1}));  // a number at the start is on the right
  EXPECT_EQ(LetterIndices(Set("12 days")), (std::vector{0, 1, 2, 3, 4, 5, 6}));
}

// When the language runs right to left, the line starts on the right although its first letters
// are Latin, and "By" keeps its own order there. With the other setting it starts on the left. A
// line of Persian letters stays right to left even then, so its '!' is at the left end.
TEST_F(TextTest, MixedLineFollowsLanguageDirection) {
  EXPECT_EQ(LetterIndices(Set("By: روز")), (std::vector{6, 5, 4, 3, 2, 0, 1}));
  Fonts::SetRightToLeft(false);
  EXPECT_EQ(LetterIndices(Set("By: روز")), (std::vector{0, 1, 2, 3, 6, 5, 4}));
  EXPECT_EQ(LetterIndices(Set("روز!")), (std::vector{3, 2, 1, 0})) << "the punctuation is at the wrong end";
}

TEST_F(TextTest, NonJoinersSeparateLettersButColourTagsDoNot) {
  std::string_view word = "سلام";
  EXPECT_EQ(Shapes(Set("س<color=#ff0000>ل</color>ام")), Shapes(Set(word)));
  // Both indices mean the same letter, the second of the word. Counted from the left it is at 1
  // among three glyphs, and at 2 when the non-joiner is there too. It joins the next letter only
  // in the first word, so the shapes must differ.
  EXPECT_NE(Shapes(Set("میخ"))[1], Shapes(Set("می\u200cخ"))[2]);
  TextLayout parted = Set("می\u200cخ");
  int drawn = 0;
  for (auto& placed : parted.glyphs) drawn += font->GlyphOf(placed.glyph) != nullptr;
  EXPECT_EQ(drawn, 3);  // the zero-width non-joiner (200c) isn't drawn
}

TEST_F(TextTest, LinesBreakAtSpacesWithinWidth) {
  TextLayout one = Set("یک دو سه چهار پنج"), many = Set("یک دو سه چهار پنج", 100);
  EXPECT_EQ(one.lines.size(), 1u);
  ASSERT_GT(many.lines.size(), 1u);
  for (auto& line : many.lines) EXPECT_LE(line.width, 100);
  EXPECT_EQ(many.glyphs[0].glyph.letter, 4);  // "یک دو" is the first line, and its last letter is on the left
  EXPECT_GT(many.size.y, one.size.y * 1.9f);
}

TEST_F(TextTest, ReflowAllocatesNothingAndKeepsHeight) {
  const char* text = "یک دو سه <size=45>چهار</size> پنج شش هفت هشت نه ده\nیازده دوازده";
  TaggedText tagged;
  TextLayout tried;
  tagged.Read(text, 30);
  // The first call shapes the text and reserves memory for many lines. Later calls with other widths must not allocate.
  tried.BreakLines(tagged, *font, 30, 0, 40);
  for (float width : {100, 170, 260}) {
    EXPECT_EQ(Allocations([&] { tried.BreakLines(tagged, *font, 30, 0, width); }), 0);
    // A new layout gives the expected height. The word at size 45 raises the line it lands on, so
    // a line height left from an earlier width would show here.
    EXPECT_EQ(tried.size.y, Set(text, width).size.y);
  }
}

// The '|' marks where the line should break. It is taken out before the layout, and its index
// becomes the expected end of the first line.
TEST_F(TextTest, BalancedLinesBreakAtNaturalPauses) {
  const std::u32string texts[] = {
      U"ویدیو هنوز آماده نیست.| یه کم دیگه دوباره امتحان کن.",
      U"نامه داری! فردا هم بیا،| یکی دیگه میارم.",
      U"One, two, three, four,| five, six and seven",
      U"We bring| a new surprise",
      U"فردا می‌ریم| پیشِ همسایه‌هامون",
  };
  for (std::u32string text : texts) {
    const size_t wanted = text.find(U'|');
    TaggedText tagged;
    // No tags are read here, so the direction and one style for each letter must be set by hand.
    tagged.rightToLeft = text[0] > 0x80;
    tagged.letters = text.erase(wanted, 1);
    tagged.styles.resize(text.size());
    TextLayout lines;
    lines.LayOut(tagged, *font, 30, 0, 0);
    // The first layout has no limit and measures the text as one line. 68% of this width is too
    // narrow for one line but leaves room for two, and the last argument asks for balanced lines.
    lines.LayOut(tagged, *font, 30, 0, lines.size.x * 0.68f, true);
    ASSERT_EQ(lines.lines.size(), 2u);
    // The end is the index after the last character of the line. "We bring" has 8 characters, so
    // it ends at 8, and the space that follows is not part of it.
    EXPECT_EQ(lines.lines[0].to, static_cast<int>(wanted));
  }
}

TEST_F(TextTest, BreaksAWordThatIsWiderThanTheLine) {
  TextLayout layout = Set("a Donaudampfschiff", 100);
  // Breaking at the space alone would give two lines, so a third one shows that the word itself
  // was split.
  EXPECT_GT(layout.lines.size(), 2u);
  for (auto& line : layout.lines) EXPECT_LE(line.width, 101);
}

// The digits inside a tag are read as a size and never shown, while the 19 becomes Persian. Digits
// next to a Latin word stay as they are. An 'x' right before a number isn't taken for such a word:
// it becomes a multiplication sign.
TEST_F(TextTest, DigitsFollowLanguageButTagsAreUnchanged) {
  Fonts::SetZeroDigit(U'۰');
  TaggedText text;
  text.Read("<size=60>19</size>", 30);
  EXPECT_EQ(text.letters, U"۱۹");
  EXPECT_EQ(text.styles[0].size, 2);
  text.Read("id 19", 30);
  EXPECT_EQ(text.letters, U"id 19");
  text.Read("x19", 30);
  EXPECT_EQ(text.letters, U"×۱۹") << "the sign is at the wrong side of the number";
  text.Read("-1٬000", 30);
  EXPECT_FALSE(text.rightToLeft) << "the minus signs of numbers are on different sides";
}

TEST_F(TextTest, LargeLettersIncreaseLineHeight) {
  TextLayout plain = Set("a\nb\nc"), large = Set("a\n<size=90>b</size>\nc");
  // 90 is three times 30, so the middle line is two normal line heights taller. It grows
  // downwards: its own top stays, and the top of the next line is two heights lower.
  EXPECT_FLOAT_EQ(large.size.y, plain.size.y + 2 * font->LineHeight() * 30);
  EXPECT_FLOAT_EQ(large.lines[1].top, plain.lines[1].top);
  EXPECT_FLOAT_EQ(large.lines[2].top, plain.lines[2].top - 2 * font->LineHeight() * 30);
}

TEST_F(TextTest, MissingCharactersShowNoBoxes) {
  TaggedText text;
  text.Read("a\r\nb\tc", 30);
  // The carriage return is dropped and the tab becomes a space.
  EXPECT_EQ(text.letters, U"a\nb c");
  EXPECT_EQ(Set("a\U0001F600").size.x, Set("a").size.x);
  EXPECT_TRUE(TakeLogged("U+1F600")) << "a missing character was not logged";
}

TEST_F(TextTest, FullGlyphAtlasIsRebuilt) {
  Ref<RichText> text = SceneObject::Make("Text")->Add<RichText>();
  text->SetFont(font), text->SetText("a");
  ShapedGlyph letter = Set("a").glyphs[0].glyph;
  // Texture coordinates are fractions of the picture, so the height turns them into pixel rows.
  // The picture is fetched on each call, because it can change between calls.
  auto shown = [&] { return text->Info().meshes[0].corners[0].uv * static_cast<float>(font->Picture()->Height()); };
  float before = shown().y;
  // Asking for one glyph after another fills the picture until it must be built again, which moves
  // the letter 'a'. GlyphOf returns null for some indices, and these are skipped.
  for (uint32_t index = 1; index < 1400; ++index) {
    const FontAsset::Glyph* glyph = font->GlyphOf({.face = letter.face, .index = index});
    if (glyph) ASSERT_LE(glyph->pixels.Top(), static_cast<float>(font->Picture()->Height()));
  }
  EXPECT_NE(shown().y, before);
  EXPECT_EQ(shown().y, font->GlyphOf(letter)->pixels.y) << "the text did not find its letters in the new picture";
}

TEST_F(TextTest, LabelCanExceedGlyphAtlasCapacity) {
  namespace fs = std::filesystem;
  fs::create_directories(Paths::PackageFolder() + "/resources/Fonts"),
      fs::create_directories(Paths::PackageAssetsFolder() + "/fonts");
  fs::copy(NotoSans, Paths::PackageAssetsFolder() + "/fonts/a.ttf");
  // The default font comes from the package's resources, so its description and its file must be
  // in place before Resources::Start.
  std::ofstream(Paths::PackageFolder() + "/resources/Fonts/Usual.font") << R"({ "files": ["a.ttf"] })";
  Resources::Start();
  std::string letters;
  // Codes from 0x80 to 0x7FF take two bytes in UTF-8: 0xA1 becomes 0xC2 0xA1. The loop jumps from
  // 0x377 to 0x400 and gives 727 + 304 = 1031 letters.
  for (int code = 0xA1; code < 0x530; code = code == 0x377 ? 0x400 : code + 1)
    letters += {static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 0x3F))};
  const int before = Fonts::Default()->TextureVersion();
  gui::Label({0, 0, 500, 500}, letters);
  gui::DrawAll();
  EXPECT_NE(Fonts::Default()->TextureVersion(), before) << "the full picture of letters was not replaced";
}

TEST(DistanceField, DistanceFieldStoresDistanceToOutline) {
  DistanceField field;
  field.Begin(16, 16, 4);
  // The two contours run in opposite directions, as in letters with holes. Pixel (8, 8) lies in
  // the hole and so counts as outside.
  Vector2 outer[] = {{2, 2}, {2, 14}, {14, 14}, {14, 2}}, hole[] = {{7, 7}, {9, 7}, {9, 9}, {7, 9}};
  for (const auto& contour : {outer, hole})
    for (int at = 0; at < 4; ++at) field.AddSide(contour[at], contour[(at + 1) % 4]);
  const Bytes& pixels = field.Finish();
  struct Case {
    int x, y;
    float depth;  // distance from the pixel's centre to the outline; negative outside
  };
  // The outline is stored as 128, and a distance of 4, the range given to Begin, changes it by
  // 127.5. The centre of pixel (0, 8) is at x = 0.5, which is 1.5 outside the edge at 2, so about
  // 128 - 48 = 80 is expected.
  for (auto [x, y, depth] : {Case{0, 8, -1.5f}, {2, 8, 0.5f}, {4, 8, 2.5f}, {8, 8, -0.5f}, {15, 15, -2.1213f}})
    EXPECT_NEAR(pixels[static_cast<size_t>(y * 16 + x)], 128 + depth / 4 * 127.5f, 1) << x << ", " << y;
}

TEST_F(TextTest, CharacterInfoMatchesMeshCorners) {
  Ref<RichText> text = SceneObject::Make("Text")->Add<RichText>();
  text->SetFont(font);
  text->SetText("سلام a");
  const TextInfo& info = text->Info();
  ASSERT_EQ(info.chars.size(), 6u);
  EXPECT_FALSE(info.chars[4].visible);
  EXPECT_TRUE(info.chars[5].visible);
  const auto& corners = info.meshes[0].corners;
  // The characters are in the order of the text and include the space, which is not visible.
  // firstVertex leads from a character to its corners in the mesh.
  auto left = [&](int letter) { return corners[info.chars[letter].firstVertex].position.x; };
  EXPECT_LT(left(5), left(0));  // the first letter is on the right
  EXPECT_GT(text->PreferredSize(0), 0);
}

TEST_F(TextTest, TextFitsRectangleSizedToIt) {
  for (const char* text :
       {"یک دو سه چهار پنج", "12 روز و 5 ساعت", "a bc def ghij klmno pqrstu", "سلام AV To دوست من"}) {
    Ref<RichText> shown = SceneObject::Make("Text")->Add<RichText>();
    shown->SetFont(font), shown->SetFontSize(31.7f), shown->SetText(text);
    shown->Object()->Add<SizeFitter>()->SetFit(true, true);
    layout::Now(shown->Area());
    // The fitter has made the rectangle just as wide as the text. If rounding made it slightly too
    // narrow, the last word would wrap, and the height would change once wrapping is off.
    shown->SetWraps(false);
    EXPECT_EQ(shown->Area()->Size().y, shown->PreferredSize(1)) << text;
  }
}

TEST_F(TextTest, ShrinksUntilTheLongestWordFits) {
  Ref<RichText> text = SceneObject::Make("Text")->Add<RichText>();
  text->Area()->SetSizeDelta({100, 100});
  text->SetFont(font), text->SetFontSize(30), text->SetText("a Donaudampf b");
  EXPECT_LT(text->ShownFontSize(), 30);
  // The carets are inside the long word and right after it, so equal heights mean that the word is
  // on one line.
  EXPECT_EQ(text->CaretAt(3).y, text->CaretAt(12).y) << "a word was broken";
  EXPECT_LT(text->PreferredSize(1), Set("a\nDonaudampf\nb").size.y);
  text->SetText("a " + std::string(99, 'm'));
  // No size would be small enough for this word, so shrinking stops at half of the size that was
  // set.
  EXPECT_EQ(text->ShownFontSize(), 15) << "a long text without spaces was made too small";
}

TEST_F(TextTest, TextSetWhileHiddenFitsWhenShown) {
  Ref<SceneObject> object = SceneObject::Make("Text");
  object->SetActive(false);
  Ref<RichText> text = object->Add<RichText>();
  text->SetFont(font);
  Asset<Material> preset = font->MaterialOf()->Copy();
  text->SetText("یک دو سه چهار پنج");
  Frames(1);
  object->SetActive(true);
  // The lowest corner shows whether there are more lines, because each new line reaches further
  // down.
  auto lowest = [&] {
    float low = 0;
    for (const Vertex& corner : text->Info().meshes[0].corners) low = std::min(low, corner.position.y);
    return low;
  };
  text->Area()->SetSizeDelta({1000, 100});
  Frames(1);
  float one = lowest();
  object->SetActive(false);
  // The width changes while the text is hidden, and the mesh is read without a frame in between.
  // Showing the text or asking for its mesh must therefore be enough to break the lines again.
  text->Area()->SetSizeDelta({100, 100});
  object->SetActive(true);
  EXPECT_LT(lowest(), one - 20);  // the text now has several lines
  text->SetSharedMaterial(preset);
  EXPECT_EQ(text->Info().meshes[0].material, preset);
  // With null the text goes back to the material of its font.
  text->SetSharedMaterial(nullptr);
  EXPECT_EQ(text->SharedMaterial(), font->MaterialOf());
}

TEST_F(TextTest, TextListenersRunOncePerChange) {
  Ref<RichText> a = SceneObject::Make("A")->Add<RichText>(), b = SceneObject::Make("B")->Add<RichText>();
  a->SetFont(font), b->SetFont(font);
  // Lets the new texts settle before the listener is added, so that it only hears the changes made
  // below.
  Frames(1);
  int heard = 0;
  Callback<void(Ref<Component>)> copy = [&](Ref<Component> changed) {
    ++heard;
    (changed == a.As<Component>() ? b : a)->SetText(changed.As<RichText>()->Text() + ".");
  };
  TextGraphic::Rebuilt().Add(copy);
  // The listener adds a dot to each copy, so the other text really changes, but it is rebuilt one
  // frame later. That makes one call in the first frame and 1 + 3 = 4 after three more.
  a->SetText("x");
  Frames(1);
  EXPECT_EQ(heard, 1);
  Frames(3);
  EXPECT_EQ(heard, 4);  // each text copies the other's changes, one in each frame
  // The event is static and the callback refers to local variables, so it must be removed before
  // the test ends.
  TextGraphic::Rebuilt().Remove(copy);
}

struct TextPictureTest : TextTest {
  Window window{"test", 60, 40, true};
  Ref<TextGraphic> text;
  /// Shows two letters that overlap in the middle of the screen. `shade` is the body of the shader.
  void Show(const char* shade) {
    Ref<Camera> camera = SceneObject::Make("Eye")->Add<Camera>();
    camera->GetTransform()->SetPosition({0, 0, -10});
    Ref<SceneObject> sheet = SceneObject::Make("Sheet");
    sheet->Add<Canvas>()->SetCamera(camera);
    text = SceneObject::Make("Text", sheet)->Add<PlainText>();
    text->SetFont(font), text->SetText("MM");
    // The lines above the dashes declare the shader's parameters, among them the outline width
    // that a test sets later. The code follows below.
    std::string shader =
        std::string("shader Test\n_MainTex texture clear\n_OutlineWidth float 0\n---\nvec4 Shade() { ") + shade + " }";
    text->SetSharedMaterial(Material::Make("Test", Shader::Read(shader, "test")));
  }
  int RedInTheMiddle() {
    Frames(1);
    // The picture has rows of 60 pixels with four bytes each, red first. (20 * 60 + 30) * 4 = 4920
    // is the red of column 30 in row 20.
    return Graphics::ReadScreen(60, 40).pixels[(20 * 60 + 30) * 4];
  }
};

TEST_F(TextPictureTest, LettersAreDrawnAboveAllOutlines) {
  Show("return vec4(uv2.x, 0, 0, uv2.x > 0.5 ? 1.0 : 0.5);");  // opaque red outlines, half-transparent black letters
  EXPECT_EQ(RedInTheMiddle(), 0);
  text->SharedMaterial()->SetFloat(Params::Of("_OutlineWidth"), 0.5f);
  // If each letter were drawn together with its outline, the second outline would hide the first
  // letter, and half of the red would be left, about 128.
  EXPECT_NEAR(RedInTheMiddle(), 64, 2);  // a quarter of the red is left, because two half-transparent letters cover it
}

TEST_F(TextPictureTest, ColourTagReplacesTextColour) {
  Show("return colour;");
  text->SetTint({0.2f, 1, 0, 1});
  EXPECT_NEAR(RedInTheMiddle(), 51, 2);
  // The tint alone gives 0.2 * 255 = 51. If the tag's colour were multiplied by the tint, the red
  // would stay at 51.
  text->SetText("<color=#ff0000>MM</color>");
  EXPECT_NEAR(RedInTheMiddle(), 255, 2);
}

TEST_F(TextPictureTest, FadesEvenlyWhereLettersOverlap) {
  Show("depth = 0.5 + fract(uv2.x); return vec4(1, 1, 1, colour.a);");
  text->SetAlpha(0.5f);
  // White at half strength over black gives about 128. If both letters were blended where they
  // overlap, the result would be 0.75 * 255 = 191.
  EXPECT_NEAR(RedInTheMiddle(), 128, 2);
}

TEST_F(TextPictureTest, TransparentTextsBlendInOrder) {
  Show("depth = 0.5 - 0.25 * colour.r + fract(uv2.x); return colour;");
  Ref<TextGraphic> above = text->Object()->Copy(text->Object()->Parent())->Get<PlainText>();
  text->SetTint({1, 0, 0, 0.5f}), above->SetTint({0, 0, 1, 0.5f});
  // The red text gives 128, and the blue one above it halves this to 64. 128 would mean that the
  // blue text is missing, and 0 that the red one is. The shader gives the two texts different
  // depths, and this must not hide either of them.
  EXPECT_NEAR(RedInTheMiddle(), 64, 2) << "the text is not visible through the other one";
}

TEST_F(TextPictureTest, FontSetByListenerShowsItsLetters) {
  Show("return vec4(texture(_MainTex, uv).a);");
  Asset<FontAsset> other = FontAsset::Make("Other", {*Files::Read(NotoSans)});
  // The numbers serve as glyph indices here and not as characters. These glyphs take up room in
  // the other font's picture before the 'M' gets its place.
  for (int letter = 'A'; letter < 'M'; ++letter) other->GlyphOf({.index = static_cast<uint32_t>(letter)});
  Callback<void(Ref<Component>)> change = [&](Ref<Component>) {
    // The material is read before the font changes and set again afterwards, so the test's shader
    // stays in use.
    Asset<Material> material = text->SharedMaterial();
    text->SetFont(other), text->SetSharedMaterial(material);
  };
  Frames(1);
  TextGraphic::Rebuilt().Add(change);
  // The listener switches the font while this frame is being made. The frame must already look
  // like the later ones, with letters taken from the new font's picture.
  text->SetText("M");
  Frames(1);
  TextGraphic::Rebuilt().Remove(change);
  Bytes first = Graphics::ReadScreen(60, 40).pixels;
  Frames(2);
  EXPECT_EQ(first, Graphics::ReadScreen(60, 40).pixels);
}

TEST_F(TextTest, FontsWithSameFilesShareGlyphAtlas) {
  auto file = [](const char* name) {
    return *Files::Read(std::string("/usr/share/fonts/truetype/noto/") + name + "-Bold.ttf");
  };
  Asset<FontAsset> twin = FontAsset::Make("Twin", {file("NotoSansArabic"), file("NotoSans")});
  Asset<FontAsset> other = FontAsset::Make("Other", {file("NotoSans"), file("NotoSansArabic")});
  EXPECT_EQ(twin->Picture(), font->Picture());
  // Fonts with the same files in the same order share a picture, but each has a material of its
  // own.
  EXPECT_NE(twin->MaterialOf(), font->MaterialOf());
  EXPECT_NE(other->Picture(), font->Picture());
}

}  // namespace
