#include "content/Assets.h"
#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextGraphic.h"
#include "events/panels/PPCInstruction.h"
#include "events/widgets/ActAnimCallBackHelper.h"
#include "events/widgets/ActUIHelper.h"
#include "events/widgets/ActUiSizeAdjuster.h"

namespace {

using WidgetsTest = AssetsTest;

TEST_F(WidgetsTest, AnimationEventCallsActionsInOrderAndAllowsRemoval) {
  auto moments = SceneObject::Make("Panel")->Add<ActAnimCallBackHelper>();
  std::string heard;
  Callback<void()> once = [&] {
    heard += "once ";
    moments->RemoveCallback(once, "open");
  };
  moments->AddCallback(once, "open");
  moments->AddCallback([&] { heard += "always "; }, "open");
  moments->AddCallback([&] { heard += "other "; });
  for (const char* key : {"open", "open", "unknown"}) moments->OnActAnimEventTriggers(key);
  EXPECT_EQ(heard, "once always always ");
}

TEST_F(WidgetsTest, ParticlesAndSkeletonsFollowTheirPanel) {
  auto panel = SceneObject::Make("Panel");
  auto canvas = panel->Add<Canvas>();
  auto group = panel->Add<CanvasGroup>();
  auto particles = SceneObject::Make("Particles", panel), figure = SceneObject::Make("Figure", panel);
  auto drawing = figure->Add<SpriteDrawing>();
  for (auto [kind, driven] :
       {std::pair{ActUIHelper::EActUI::Particles, particles}, {ActUIHelper::EActUI::Spine, figure}}) {
    auto helper = panel->Add<ActUIHelper>();
    helper->UIType = kind;
    helper->Go = driven;
    helper->ParentCanvas = canvas;
    helper->ParentCanvasGroup = group;
    helper->ParticleDisplayAlpha = 1;
    helper->OrderOffset = 2;
  }
  canvas->SetSortingOrder(10);
  group->SetAlpha(0.5f);
  Frames(2);
  EXPECT_FALSE(particles->Active());
  EXPECT_EQ(drawing->SortingOrder(), 12);
  EXPECT_FLOAT_EQ(drawing->Values().Colour(Material::ColourKey()).a, 0.5f);

  canvas->SetSortingOrder(20);
  group->SetAlpha(1);
  Frames();
  EXPECT_TRUE(particles->Active());
  EXPECT_EQ(drawing->SortingOrder(), 22);

  const unsigned written = drawing->Values().Version();
  Frames(3);
  EXPECT_EQ(drawing->Values().Version(), written) << "a panel without changes was written again";
}

TEST_F(WidgetsTest, ARectangleFollowsTheWidthOfAnother) {
  auto adjuster = SceneObject::Make("Bubble")->Add<ActUiSizeAdjuster>();
  adjuster->FromRect = Rectangle::New("Words", {});
  adjuster->ToRect = Rectangle::New("Frame", {});
  adjuster->FromRect->SetSizeDelta({300, 50});
  adjuster->Offset = {20, 20};
  adjuster->EnableWidth = true;
  Frames(2);
  EXPECT_EQ(adjuster->ToRect->SizeDelta(), Vector2(320, 100));
  adjuster->ToRect->Object()->DestroyNow();
  Frames(2);
  EXPECT_FALSE(adjuster->Enabled());
}

class GuideTest : public AssetsTest {
 protected:
  void SetUp() override {
    AssetsTest::SetUp();
    RunScript("Done = '' UIManager = { Instance = { Pop = function() Done = Done .. 'closed ' end } }", "guide");
    Override("ConstructManager.PauseGameplay", "function() Done = Done .. 'paused ' end");
    Override("ConstructManager.ResumeGameplay", "function() Done = Done .. 'resumed ' end");
    guide = SceneObject::Make("Guide")->Add<PPCInstruction>();
    for (auto* tip : {&guide->TextInsTip1, &guide->TextInsTip2, &guide->TextInsTip3})
      *tip = SceneObject::Make("Tip")->Add<RichText>();
    guide->TapBar = SceneObject::Make("TapBar");
    guide->InsSpine = SceneObject::Make("Figure")->Add<SkeletonImage>();
  }
  Ref<PPCInstruction> guide;
};

TEST_F(GuideTest, RepeatedExitClosesGuideOnce) {
  for (int press = 0; press < 2; ++press) guide->DoUiExit();
  Frames(3, 0.25);
  EXPECT_EQ(ScriptGlobal<std::string>("Done"), "");
  Frames(3, 0.25);
  EXPECT_EQ(ScriptGlobal<std::string>("Done"), "closed resumed ");
}

TEST_F(GuideTest, GuideDestroyedDuringExitDoesNotResumeHome) {
  guide->DoUiExit();
  guide->Object()->DestroyNow();
  Frames(8, 0.25);
  EXPECT_EQ(ScriptGlobal<std::string>("Done"), "");
}

}  // namespace
