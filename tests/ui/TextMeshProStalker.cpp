#include "ui/TextMeshProStalker.h"

#include "engine/Engine.h"
#include "engine/files/Files.h"

namespace {

struct TextMeshProStalkerTest : EngineTest {
  void SetUp() override {
    EngineTest::SetUp();
    font = FontAsset::Make("Test", {*Files::Read("/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf")});
    for (Ref<TextGraphic>* text : {&target, &shadow, &stranger}) {
      *text = SceneObject::Make("Text")->Add<PlainText>();
      (*text)->SetFont(font);
    }
    stalker = shadow->Object()->Add<TextMeshProStalker>();
    stalker->stalkingTarget = target;
    stalker->selfTextMeshPro = shadow;
    Frames();
  }
  Asset<FontAsset> font;
  Ref<TextGraphic> target, shadow, stranger;
  Ref<TextMeshProStalker> stalker;
};

TEST_F(TextMeshProStalkerTest, TargetTextIsCopiedOneFrameLater) {
  target->SetText("five");
  Frames();
  EXPECT_EQ(shadow->Text(), "");
  Frames();
  EXPECT_EQ(shadow->Text(), "five");
  stranger->SetText("six");
  Frames();
  EXPECT_FALSE(stalker->textDirty);
}

TEST_F(TextMeshProStalkerTest, DisabledStalkerIgnoresTextChanges) {
  stalker->SetEnabled(false);
  target->SetText("five");
  Frames(2);
  stalker->SetEnabled(true);
  Frames(2);
  EXPECT_EQ(shadow->Text(), "");
}

}  // namespace
