/*
 * Checks a text field by feeding it keys and presses and then reading its text, its label and its
 * cursor. Keys go through the static TextInput::Feed to the field that has the focus, and frames
 * must run before their effect is checked. The cursor counts letters in the order of the text, so
 * in Persian the right arrow leads back towards the start.
 */
#include "engine/ui/TextInput.h"

#include "engine/Engine.h"
#include "engine/draw/Display.h"
#include "engine/files/Files.h"

namespace {

class TextInputTest : public EngineTest {
 protected:
  // The field stays inactive until its label, limit and multiLine are set, so it starts with these
  // values. It can take the focus only after that.
  void SetUp() override {
    EngineTest::SetUp();
    std::vector<Bytes> files;
    for (const char* name : {"NotoSansArabic-Bold", "NotoSans-Bold"})
      files.push_back(*Files::Read(std::string("/usr/share/fonts/truetype/noto/") + name + ".ttf"));
    Ref<SceneObject> field = SceneObject::Make("Field");
    label = SceneObject::Make("Text", field)->Add<RichText>();
    label->SetFont(FontAsset::Make("Test", std::move(files)));
    label->SetAlignment({1, 1});
    label->Area()->SetSize({400, 130});
    field->SetActive(false);
    input = field->Add<TextInput>();
    SetField("label", label), SetField("limit", 12), SetField("multiLine", true);
    field->SetActive(true);
    input->Focus();
  }
  // Writes a field of the component through its type information. T comes from the value and must
  // be exactly the field's type, because the cast converts nothing: 12 writes an int and true a
  // bool.
  template <class T>
  void SetField(const std::string& name, const T& value) {
    *static_cast<T*>(TypeOf<TextInput>().Field("_" + name)->at(input.Get())) = value;
  }
  void Type(std::initializer_list<Typed> keys) {
    for (const Typed& key : keys) TextInput::Feed(key);
    Frames();
  }
  using enum Typed::Kind;
  Ref<TextGraphic> label;
  Ref<TextInput> input;
};

TEST_F(TextInputTest, PersianTextIsEditedInLogicalOrder) {
  std::string told;
  input->Changed.Add([&](std::string text) { told = text; });
  // Right moves the cursor from 3 to 2, before the last letter. Text that is still being composed
  // appears in the label at that place, but Changed doesn't report it.
  Type({{Text, "سلم"}, {Right}, {Composing, "ا"}});
  EXPECT_EQ(std::pair(label->Text(), told), std::pair(std::string("سلام"), std::string("سلم")));
  // The control character \a is dropped. Backspace at the start of the text does nothing.
  Type({{Text, "ا"}, {End}, {Text, "!!\a"}, {Backspace}, {Home}, {Backspace}});
  EXPECT_EQ(told, "سلام!");
  // The limit is 12 letters. Five are there already, so only the first seven of "<b>abcdefgh" fit,
  // and Delete at the end changes nothing.
  Type({{End}, {Text, "<b>abcdefgh"}, {Delete}});
  EXPECT_EQ(input->Text(), "سلام!<b>abcd");
  EXPECT_EQ(label->Info().chars.size(), 12u) << "a player's text was read as a tag";
  input->SetText("");
  Type({{Text, "❤️👨‍👩‍👧نیم‌روز 🏴󠁧󠁢󠁥󠁮󠁧󠁿"}});
  EXPECT_EQ(input->Text(), "نیم‌روز ") << "a character without a font was kept";

  input->Ended.Add([&](std::string) { told = "ended"; });
  // A Backspace that still had an effect after Leave would call Changed and replace "ended".
  Type({{Leave}, {Backspace}});
  EXPECT_EQ(told, "ended");
  EXPECT_FALSE(TextInput::Focused());
}

TEST_F(TextInputTest, PressOutsideEndsInputButPalmDoesNot) {
  const auto press = [&](int finger, Vector2 at) {
    Pointers::Feed({.kind = RawPointer::Kind::Press, .position = at, .finger = finger});
    Frames(2);
    return static_cast<bool>(TextInput::Focused());
  };
  Frames();
  // The press that must keep the focus comes first, since the other one ends the input.
  EXPECT_TRUE(press(1, {2, 300}));
  EXPECT_FALSE(press(0, Display::Area().Centre()));
}

TEST_F(TextInputTest, CaretFollowsTextDirectionAndStaysVisible) {
  Type({{Text, "در 12 "}});
  auto x = [this](int letters) { return label->CaretAt(letters).x; };
  EXPECT_TRUE(x(0) > x(1) && x(1) > x(2) && x(2) > x(3));
  // Digits run from left to right, so the cursor moves right within the number and then jumps to
  // its left side after the space.
  EXPECT_TRUE(x(4) < x(5) && x(6) < x(4)) << "the cursor is at the wrong place next to digits";
  EXPECT_EQ(label->CaretIndexAt({x(1), 30}), 1);

  Type({{Enter}, {Enter}, {Enter}, {Enter}});
  // The label is 130 high with its middle at 0, so its lower edge is at -65. The text must scroll
  // just far enough for the cursor to reach this edge.
  EXPECT_NEAR(label->CaretAt(input->Cursor()).y + label->Area()->AnchoredPosition().y, -65, 0.01);
  Type({{Home}});
  EXPECT_NEAR(label->Area()->AnchoredPosition().y, 0, 0.01);

  Type({{End}, {Leave}});
  // The field is scrolled down at this point, and the shorter text must bring it back to the top.
  input->SetText("سلام");
  EXPECT_NEAR(label->Area()->AnchoredPosition().y, 0, 0.01) << "the new text is scrolled out of view";
}

}  // namespace
