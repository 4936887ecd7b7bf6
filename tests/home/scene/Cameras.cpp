#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/files/text/Json.h"
#include "engine/motion/Director.h"
#include "home/scene/camera/CamControlClip.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/camera/CameraShakeBehaviour.h"
#include "home/scene/camera/DragVCamera2D.h"
#include "home/scene/camera/VCamManager.h"

namespace {

class CameraControlTest : public EngineTest {
 protected:
  void SetUp() override {
    EngineTest::SetUp();
    rig = SceneObject::Make("Rig");
    rig->Place()->SetPosition({0, 0, -10});
    rig->Add<Camera>();
    control = rig->Add<CameraControl>();
    even.AniCurve = Curve({{0, 1}, {1, 1}});
    even.FreshArea();
  }
  static Ref<Transform> Mark(Vector3 at) {
    Ref<Transform> mark = SceneObject::Make("Mark")->Place();
    mark->SetPosition(at);
    return mark;
  }
  Vector3 At() const { return rig->Place()->Position(); }

  Ref<SceneObject> rig;
  Ref<CameraControl> control;
  AreaCurve even;
};

TEST_F(CameraControlTest, ACurveGivesTheSpeedAndKeepsTheDepth) {
  control->CameraMoveTo({10, 20, 5}, false, even);
  Frames(30);
  EXPECT_NEAR(At().x, 5, 0.01);
  Frames(31);
  EXPECT_EQ(At(), Vector3(10, 20, -10));
}

TEST_F(CameraControlTest, ACurveDoesNotOutliveItsMove) {
  const std::function<void()> ends[] = {[&] { control->SetAsFastLocation(); }, [&] { control->CancelForceMove(); },
                                        [] {}};
  for (const auto& end : ends) {
    control->CameraMoveTo(At() + Vector3(50, 0), false, even);
    Frames(3);
    end();
    Frames();
    const float before = At().x;
    control->CameraMoveTo(At() - Vector3(5, 0), false);
    Frames(10);
    EXPECT_LT(At().x, before);
  }
}

TEST_F(CameraControlTest, ItFollowsTheLivingTargetsAndRestsWithoutAny) {
  Ref<Transform> a = Mark({0, 0}), b = Mark({4, 2});
  control->Focus(a, {1, 1});
  control->targets.push_back(b);
  Frames(120);
  EXPECT_LT(Vector3::Distance(At(), {3, 2, -10}), 0.01f);
  a->Object()->Destroy();
  b->Object()->SetActive(false);
  Frames(60);
  EXPECT_LT(Vector3::Distance(At(), {3, 2, -10}), 0.01f);
}

TEST_F(CameraControlTest, TheEdgeHoldsBoxesButNoPoints) {
  EXPECT_FALSE(control->IsInCamera(Vector3(0, 5)));
  EXPECT_TRUE(control->IsInCamera(Vector3(0, 4.9f, 80)));
  EXPECT_TRUE(control->IsInCamera(Bounds{{0, 6}, {2, 2}}));
  EXPECT_FALSE(control->IsInCamera(Bounds{{0, 0, 3}, {2, 2, 2}}));
}

TEST_F(CameraControlTest, AShakeDuringAShakeEndsWhereTheFirstBegan) {
  Ref<CameraShakeBehaviour> shaker = rig->Add<CameraShakeBehaviour>();
  shaker->shake(1, 1, 10);
  Frames(20);
  EXPECT_NE(At(), Vector3(0, 0, -10));
  shaker->shake(1, 0.5f, 10);
  Frames(32);
  EXPECT_FALSE(shaker->IsCameraShaking());
  EXPECT_EQ(At(), Vector3(0, 0, -10));
}

using StoryCameraTest = EngineTest;

TEST_F(StoryCameraTest, AnAuthoredClipSendsTheStoryCameraToAPlaceOnce) {
  Ref<SceneObject> stage = Template::Read(Json::Parse(R"({ "id": "s", "name": "Stage",
    "VCamManager": { "DragVCam": "#s/Drag", "StoryCam": "#s/Story", "CamFollower": "#s/Follower" }, "Director": {},
    "children": [ { "name": "Main", "Camera": { "main": true } }, { "name": "Follower" },
      { "name": "Well", "position": [8, 3, 0] },
      { "name": "Drag", "position": [1, 1, -5], "VirtualCamera": {}, "DragVCamera2D": {} },
      { "name": "Story", "position": [0, 0, -9], "VirtualCamera": { "LensSize": 3, "Damping": 0.1 } } ] })"),
                                          "Stage")
                               ->Copy();
  Ref<Director> director = stage->Get<Director>();
  director->Source = Template::ReadAsset(Json::Parse(R"({ "type": "Timeline", "fields": { "Tracks": [ { "Clips": [
    { "type": "CamControlClip", "fields": { "Start": 0.1, "Length": 5, "TargetTrans": "Well" } } ] } ] } })"),
                                         "Walk")
                         .As<Timeline>();
  Ref<Camera> main = Camera::Main();

  VCamManager::Instance()->SwitchCamTo(VCamManager::EVcam::StoryCam);
  director->Play();
  Frames(10);
  stage->Child("Well")->Place()->SetPosition({});
  Frames(90);
  EXPECT_LT(Vector3::Distance(main->Place()->Position(), {8, 3, -9}), 0.01f);
  EXPECT_EQ(main->HalfHeight(), 3);
  EXPECT_FALSE(stage->GetBelow<DragVCamera2D>()->CamInputControl);

  VCamManager::Instance()->SwitchCamTo(VCamManager::EVcam::DragCam);
  Frames();
  EXPECT_EQ(main->Place()->Position(), Vector3(1, 1, -5));
  EXPECT_TRUE(stage->GetBelow<DragVCamera2D>()->CamInputControl);
}

}  // namespace
