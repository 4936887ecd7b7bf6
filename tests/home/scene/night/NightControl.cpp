#include "home/scene/night/NightControl.h"

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteDrawing.h"
#include "ui/effects/BrightnessSaturationAndContrast.h"

namespace {

using enum NightControl::ENightDepth;

class Night : public EngineTest {
 protected:
  void TearDown() override {
    EngineTest::TearDown();
    NightControl::SetEventNight(None);
    NightControl::CloseNightStatic(0);
    NightControl::ClearAllLampStatic();
  }
  Ref<NightControl> Start() {
    Ref<SceneObject> object = SceneObject::Make("Camera");
    object->Add<Camera>();
    Ref<NightControl> night = object->Add<NightControl>();
    Frames();
    return night;
  }
};

}  // namespace

TEST_F(Night, NewNightRequestStopsPreviousFade) {
  Ref<NightControl> night = Start();
  night->OpenNight(Dark, 1, 1);
  Frames(10);
  night->CloseNight(0.5f);
  Frames(10);
  night->OpenNight(Light, 0, 0.4f);
  Frames(70);
  EXPECT_TRUE(night->isEnabled);
  EXPECT_EQ(night->Factor(), 0.4f);
}

TEST_F(Night, NightSettingsWithoutControllerApplyToLaterControllers) {
  Ref<SceneObject> light = SceneObject::Make("Field");
  Ref<SpriteDrawing> drawing = light->Add<SpriteDrawing>();
  Ref<NightBrightField> field = light->Add<NightBrightField>();
  field->Facilities = {"a", "b"};
  field->NightConfigs = {{}, {true, 0, {1, 1}}, {true, 0, {2, 2}}};
  NightControl::OpenNightStatic(Middle, 5, 0.8f);
  NightControl::SwitchLampStatic({field}, "b", true);
  for (int visit = 0; visit < 2; ++visit) {
    Ref<NightControl> night = Start();
    EXPECT_EQ(night->Factor(), 0.8f);
    EXPECT_EQ(night->NightDepth(), Middle);
    EXPECT_EQ(light->GetTransform()->LocalScale().x, 2);
    NightControl::CloseNightStatic(0);
    night->Object()->DestroyNow();
  }
  // Now both lamps are on. The light has no setting for two lamps, so it must be hidden.
  field->RefreshCurrentState("a", true);
  EXPECT_FALSE(drawing->Enabled());
}

TEST_F(Night, EventNightReturnsAfterStoryMorning) {
  NightControl::SetEventNight(Middle);
  Ref<NightControl> night = Start();
  EXPECT_EQ(night->NightDepth(), Middle);
  night->OpenNight(Dark, 1, 1);
  Frames(2);
  EXPECT_EQ(night->Factor(), 1) << "daylight was visible for a moment";
  night->CloseNight(0.5f);
  Frames(1);
  EXPECT_EQ(night->Factor(), 1) << "the night ended at once instead of fading";
  EXPECT_TRUE(night->isEnabled);
  EXPECT_EQ(night->NightDepth(), Middle);
  NightControl::SetEventNight(None);
  Frames(100);
  EXPECT_FALSE(night->isEnabled);
}

TEST_F(Night, StoryMorningHidesEventNightUntilNextHomeEntry) {
  NightControl::SetEventNight(Middle);
  Ref<NightControl> night = Start();
  NightControl::HideEventNight();
  night->CloseNight(0);
  EXPECT_FALSE(night->isEnabled || NightControl::IsNight());
  NightControl::SetEventNight(None);  // while the player chooses a style, the event's night ends and then begins again
  NightControl::SetEventNight(Middle);
  Frames(100);
  EXPECT_FALSE(night->isEnabled);
  night->Object()->DestroyNow();
  EXPECT_EQ(Start()->NightDepth(), Middle);
}

TEST_F(Night, FadingNightNoLongerCountsAsNight) {
  Ref<NightControl> night = Start();
  night->OpenNight(Dark, 0, 1);
  night->CloseNight(1);
  Frames(30);
  const float left = night->Factor();
  EXPECT_FALSE(NightControl::IsNight());
  night->OpenNight(Dark, 1, 1);
  EXPECT_EQ(night->Factor(), left) << "daylight was visible for a moment";
}

TEST_F(Night, StoryNightReturnsAfterEventNightEnds) {
  NightControl::OpenNightStatic(Light, 0, 0.8f);
  NightControl::SetEventNight(Middle);
  Ref<NightControl> night = Start();
  EXPECT_EQ(night->NightDepth(), Middle);
  NightControl::SetEventNight(None);
  Frames(100);
  EXPECT_EQ(std::pair(night->NightDepth(), night->Factor()), std::pair(Light, 0.8f));
}

TEST_F(Night, ContrastChangesOnlyOnRequestAndFadeEndsExactly) {
  auto grading = SceneObject::Make("Camera")->Add<BrightnessSaturationAndContrast>();
  Frames(2);
  EXPECT_EQ(grading->contrast, 1);
  grading->DOContrast(0.3f, 0);
  Frames();
  EXPECT_EQ(grading->contrast, 0.3f);
  grading->DOContrast(1, 0.1f);
  Frames(8);
  EXPECT_FALSE(grading->Enabled());
}
