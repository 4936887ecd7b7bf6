#include "home/progress/RepairManager.h"
#include "home/scene/Cottage.h"
#include "home/scene/effects/AlphaMask.h"
#include "home/scene/effects/ConstructFxEditor.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObject.h"
#include "home/scene/facilities/kinds/FacilitySprite.h"
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"

namespace {

class ConstructFxTest : public CottageTest {
 protected:
  void SetUp() override {
    CottageTest::SetUp();
    sofa = ShowAsNew("sofa");
    ShowAsNew("floor"), Get("vase"), Get("lamps")->SetDrawIndex("2");
    ConstructFxEditor::Instance()->LoadConstructFxSetData();
    before = All();
  }
  static Ref<SubAtlasFacilityItem> Item(const std::string& id) {
    return Home()->FindFacilityItem(id).As<SubAtlasFacilityItem>();
  }
  std::string All() const {
    return DescribeDrawing(sofa) + "\n" + DescribeDrawing(Get("floor")) + "\n" + DescribeDrawing(Item("lamp")) + "\n" +
           DescribeDrawing(Item("lamp12"));
  }
  void Play(Ref<IFacilityItem> on, const std::string& name, float delay = 0) {
    on->ShowConstructFx(name, delay, {}, 0, false, CallCounter());
  }
  void SetSofaAsCurrentRepair() {
    RepairManager::Instance()->CurrentRepairName = "sofa";
    RepairManager::Instance()->CurrentSelectStyle = "2";
  }

  Ref<FacilityBase> sofa;
  std::string before;
};

}  // namespace

TEST_F(ConstructFxTest, ConstructEffectHoldsFacilityAndRestoresItAfterwards) {
  sofa->SetDrawIndex("2");
  sofa->DoClickPop();
  Frames(5);
  Play(sofa, "sofa_Norm");
  sofa->DoClickPop();
  Frames(20);
  EXPECT_EQ(sofa->Object()->Path(), "Frame(Clone)/Hall(Clone)/sofa_2 (Clone 1)/ReplaceFacility/FacilityModule");
  EXPECT_FALSE(sofa->IsVisible());
  Wait(0.4f);
  EXPECT_EQ(All(), before);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(sofa->Enabled());
}

TEST_F(ConstructFxTest, MissingEffectCallsBackAndChangesNothing) {
  for (const char* name : {"", "missing_1", "empty", "duang_common_missing"})
    for (float delay : {0.0f, 0.1f}) {
      calls = 0;
      Play(sofa, name, delay);
      Play(Item("lamp"), name, delay);
      Wait(0.3f);
      EXPECT_EQ(calls, 2) << name;
      EXPECT_EQ(All(), before) << name;
      EXPECT_TRUE(sofa->IsVisible());
    }
}

TEST_F(ConstructFxTest, OverlappingEffectsAllCallBackAndLeaveFacilityVisible) {
  for (float delay : {0.2f, 1.0f}) {  // the delayed effect starts during the immediate one, or after it
    calls = 0;
    Play(sofa, "duang_common_select", delay);
    Play(sofa, "duang_common_select", delay);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(sofa->DrawObjAlpha(), 0);
    Play(sofa, "duang_common_select");
    Wait(2);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(All(), before);
  }
}

TEST_F(ConstructFxTest, DelayedEffectsOfSameNamedFacilitiesAreIndependent) {
  FacilitySprite_RemodelData namesake;
  namesake.a = "rake", namesake.b = "Hall";
  Play(namesake.Remodel(), "duang_common_select", 0.2f);
  Play(Home()->FindFacilityByGUID("Shed:rake"), "duang_common_select", 0.2f);
  EXPECT_EQ(calls, 0);
  Wait(1);
  EXPECT_EQ(calls, 2);
}

TEST_F(ConstructFxTest, CallbackMayReplayEffectWithoutNewClone) {
  sofa->DoCommonConstructAnimation([&] { sofa->DoCommonConstructAnimation(CallCounter()); });
  Wait(1.3f);
  EXPECT_EQ(calls, 1);
  const int id = SceneObject::Make("before")->Id();
  sofa->DoCommonConstructAnimation(CallCounter());
  EXPECT_LT(sofa->Object()->FindUpwards<FxObject>()->Id(), id);
}

TEST_F(ConstructFxTest, PopOrEffectDuringArrivalRestoresFacilityPosition) {
  const Callback<void()> pop = [&] { sofa->DoClickPop(); }, effect = [&] { Play(sofa, "duang_common_select"); };
  for (const Callback<void()>& next : {pop, effect})
    for (bool fromTheCallback : {false, true}) {
      bool arrives = false;
      sofa->ShowConstructFx("arrive", 0, {9, 9, 0}, 0.2f, false, [&] {
        arrives = true;
        if (fromTheCallback) next();
      });
      for (int frame = 0; frame < 200 && !arrives; ++frame) Frames();
      Frames(3);
      if (!fromTheCallback) next();
      Wait(2);
      EXPECT_TRUE(arrives);
      EXPECT_EQ(All(), before);
    }
}

TEST_F(ConstructFxTest, MaskShaderIsUsedOnlyDuringEffect) {
  Play(sofa, "wipe");
  EXPECT_EQ(DrawingOf(sofa)->SharedMaterial()->ShaderOf()->Name(), AlphaMask::ShaderName);
  Wait(0.6f);
  EXPECT_EQ(DrawingOf(sofa)->SharedMaterial()->Name(), "MatFacilitySprite");
}

TEST_F(ConstructFxTest, EffectSetPlaysOneSoundAndCallsBackOnce) {
  int again = 0;
  ConstructFxEditor::Instance()->ShowFx("room", [&] { ConstructFxEditor::Instance()->ShowFx("room", CallCounter()); });
  ConstructFxEditor::Instance()->ShowFx("room", [&] { ++again; });
  ConstructFxEditor::Instance()->ShowFx("unknown", [&] { ++again; });
  EXPECT_TRUE(TakeLogged("not a fac : Hall:ghost"));
  EXPECT_EQ(again, 1);
  Wait(0.75f);
  EXPECT_NEAR(sofa->CenterWorldPos().x, 9, 0.001);
  EXPECT_EQ(CountSound("Play_Build"), 1);
  Wait(3);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(All(), before);
}

TEST_F(ConstructFxTest, TheDroneHidesTheFacilitiesUntilItHasFlown) {
  SetSofaAsCurrentRepair();
  ConstructFxEditor::Instance()->ShowFx("room", CallCounter());
  Wait(0.9f);
  EXPECT_FALSE(sofa->IsVisible());
  EXPECT_EQ(RepairManager::Instance()->CurrentRepairName, "");
  Wait(2);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(All(), before);
  EXPECT_FALSE(FindActiveObject("UIRoot/GameCamera/Drone(Clone)"));
}

TEST_F(ConstructFxTest, LeavingHomeEndsEffectSetAtAnyTime) {
  for (float seconds : {0.0f, 0.2f, 0.7f, 1.05f, -1.0f}) {
    calls = 0;
    if (seconds < 0) SetSofaAsCurrentRepair();
    ConstructFxEditor::Instance()->ShowFx("room", [&] { Play(sofa, "duang_common_select"); });
    Wait(seconds);
    Home()->Object()->SetActive(false);
    FxManager::Instance()->UnloadAll();
    Home()->Object()->SetActive(true);
    EXPECT_EQ(calls, 1) << seconds;
    Wait(2);
    EXPECT_EQ(calls, 1) << seconds;
    EXPECT_EQ(All(), before) << seconds;
  }
}
