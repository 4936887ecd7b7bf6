#include "content/Assets.h"
#include "engine/files/Files.h"
#include "engine/ui/TextGraphic.h"
#include "ui/texts/EffectText_Jitter.h"
#include "ui/texts/EffectText_NumberGrow.h"
#include "ui/texts/EffectText_Show.h"
#include "ui/texts/GrowingNumber.h"

namespace {

struct EffectTextTest : AssetsTest {
  void SetUp() override {
    AssetsTest::SetUp();
    Override("TranslateManager.Init", "function() end");
    Override("TranslateManager.InitTextMeshProComponent", "function() end");
    label = SceneObject::Make("Label")->Add<RichText>();
    label->Area()->SetSizeDelta({900, 200});
    label->SetFont(FontAsset::Make("Test", {*Files::Read("/usr/share/fonts/truetype/noto/NotoSansArabic-Bold.ttf")}));
  }
  std::vector<Vector3> LetterPositions() const {
    std::vector<Vector3> places;
    const TextInfo& info = label->Info();
    for (const TextChar& letter : info.chars)
      places.push_back(letter.visible ? info.meshes[letter.mesh].corners[letter.firstVertex].position : Vector3());
    return places;
  }
  Ref<RichText> label;
};

TEST_F(EffectTextTest, ShakingLetterPositionsIgnoreTags) {
  for (auto [text, shown, shaking] : {std::tuple{"a<shake>bc</shake>d", "abcd", "12"},
                                      {"<color=#ff0000>س</color><shake>ل", "<color=#ff0000>س</color>ل", "1"},
                                      {"♂<shake>♂</shake><b>x", "♂♂<b>x", "1"},
                                      {"</shake><x><shake>1<2", "<x>1<2", "345"}}) {
    std::string joined, places;
    for (const EffectText_CharEffectInfo& entry : EffectText_Show::SplitCharactersAndTags(text)) {
      joined += entry.str;
      if (entry.needShake) places += std::to_string(entry.Index);
    }
    EXPECT_EQ(joined, shown);
    EXPECT_EQ(places, shaking) << text;
  }
}

TEST_F(EffectTextTest, OnlyMarkedWordShakesWithoutAllocating) {
  label->Object()->Add<EffectText_Jitter>()->shakeInterval = 0;
  label->Object()->Add<EffectText_ShowCharAll>()->ShowString("دو <shake>سه</shake> ده");
  const std::vector<Vector3> rest = LetterPositions();
  Frames(3);
  int rebuilt = 0;
  const Callback<void(Ref<Component>)> count = [&](Ref<Component>) { ++rebuilt; };
  TextGraphic::Rebuilt().Add(count);
  EXPECT_EQ(Allocations([&] { Frames(60); }), 0);
  TextGraphic::Rebuilt().Remove(count);
  EXPECT_EQ(rebuilt, 0);
  const std::vector<Vector3> now = LetterPositions();
  for (size_t at = 0; at < rest.size(); ++at) {
    EXPECT_EQ(now[at] != rest[at], at == 3 || at == 4) << at;
    EXPECT_LE(std::abs(now[at].x - rest[at].x), 1.001f) << "a trembling letter moved away";
  }
}

TEST_F(EffectTextTest, TextIsTypedAtConfiguredSpeedWithoutJitter) {
  auto typist = label->Object()->Add<EffectText_ShowCharOneByOne>();
  typist->NormalShowSpeed = 0.5f, typist->FastShowSpeed = 0;
  typist->ShowString("س<shake>لام");
  Frames(2, 0.25);
  EXPECT_EQ(label->Text(), "س");
  typist->ShowFaster();
  Frames(1, 0.25);
  EXPECT_EQ(label->Text(), "سلام");
  EXPECT_TRUE(typist->IsShowCompete());
}

TEST_F(EffectTextTest, NumbersGrowEquallyFastAtAnyFrameRate) {
  for (int rate : {30, 60, 144}) {
    auto number = SceneObject::Make("Number")->Add<GrowingNumber>();
    number->NumberText = number->Object()->Add<RichText>();
    auto score = number->Object()->Add<EffectText_NumberGrow>();
    score->ScoreText = label;
    number->AddTo(80);
    score->PlayScoreGrowAnim(0, 100, 1);
    Frames(rate / 2, 1.0 / rate);
    EXPECT_NEAR(number->GetCurrent(), 50, 1) << rate;
    number->Add(10);
    const std::string goal = std::to_string(number->GetCurrent() + 10);
    Frames(rate, 1.0 / rate);
    EXPECT_EQ(number->NumberText->Text(), goal);
    EXPECT_EQ(label->Text(), "100");
  }
}

}  // namespace
