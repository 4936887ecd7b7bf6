#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/Display.h"
#include "engine/files/text/Json.h"
#include "engine/motion/Director.h"
#include "engine/ui/Pointers.h"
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
    rig->GetTransform()->SetPosition({0, 0, -10});
    rig->Add<Camera>();
    control = rig->Add<CameraControl>();
    even.AniCurve = Curve({{0, 1}, {1, 1}});
    even.FreshArea();
  }
  static Ref<Transform> Mark(Vector3 at) {
    Ref<Transform> mark = SceneObject::Make("Mark")->GetTransform();
    mark->SetPosition(at);
    return mark;
  }
  Vector3 At() const { return rig->GetTransform()->Position(); }

  Ref<SceneObject> rig;
  Ref<CameraControl> control;
  AreaCurve even;
};

TEST_F(CameraControlTest, CameraMoveFollowsSpeedCurveAndKeepsDepth) {
  control->CameraMoveTo({10, 20, 5}, false, even);
  Frames(30);
  EXPECT_NEAR(At().x, 5, 0.01);
  Frames(31);
  EXPECT_EQ(At(), Vector3(10, 20, -10));
}

TEST_F(CameraControlTest, SpeedCurveEndsWithItsCameraMove) {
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

TEST_F(CameraControlTest, CameraFollowsExistingTargetsAndStopsWithoutAny) {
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

TEST_F(CameraControlTest, CancelEndsCameraMoveAndLostTargetEndsFocus) {
  control->CameraMoveTo({50, 0}, false);
  Frames(3);
  EXPECT_FALSE(control->IsCameraStable());
  control->CancelForceMove();
  EXPECT_TRUE(control->IsCameraStable());

  Ref<Transform> guest = Mark({20, 0});
  control->Focus(guest, {});
  Frames(3);
  guest->Object()->Destroy();
  Frames();
  rig->GetTransform()->SetPosition({-5, 0, -10});
  Frames(10);
  EXPECT_EQ(At(), Vector3(-5, 0, -10));
}

TEST_F(CameraControlTest, ScreenEdgeContainsBoxesButNotPoints) {
  EXPECT_FALSE(control->IsInCamera(Vector3(0, 5)));
  EXPECT_TRUE(control->IsInCamera(Vector3(0, 4.9f, 80)));
  EXPECT_TRUE(control->IsInCamera(Bounds{{0, 6}, {2, 2}}));
  EXPECT_FALSE(control->IsInCamera(Bounds{{0, 0, 3}, {2, 2, 2}}));
}

TEST_F(CameraControlTest, SecondShakeReturnsCameraToOriginalPosition) {
  Ref<CameraShakeBehaviour> shaker = rig->Add<CameraShakeBehaviour>();
  shaker->shake(1, 1, 10);
  Frames(20);
  EXPECT_NE(At(), Vector3(0, 0, -10));
  shaker->shake(1, 0.5f, 10);
  Frames(32);
  EXPECT_FALSE(shaker->IsCameraShaking());
  EXPECT_EQ(At(), Vector3(0, 0, -10));
}

class StoryCameraTest : public EngineTest {
 protected:
  void SetUp() override {
    EngineTest::SetUp();
    stage = Template::Read(
                Json::Parse(R"({ "id": "s", "name": "Stage", "EventSystem": {}, "BoxCollider": { "size": [60, 40] },
      "VCamManager": { "DragVCam": "#s/Drag", "StoryCam": "#s/Story", "CamFollower": "#s/Follower" }, "Director": {},
      "children": [ { "name": "Main", "Camera": { "main": true } }, { "name": "Follower" },
        { "name": "Well", "position": [8, 3, 0] },
        { "name": "Drag", "position": [1, 1, -5], "VirtualCamera": {},
          "DragVCamera2D": { "cam": "#s/Drag", "AreaBox": "#s", "Edge": [2, 2], "maxZoom": 30 } },
        { "name": "Story", "position": [0, 0, -9], "VirtualCamera": { "LensSize": 3, "Damping": 0.1 } } ] })"),
                "Stage")
                ->Copy();
    main = Camera::Main();
    Frames();
  }
  /// Feeds a touch event. `x`: distance from the middle of the screen, in world units at the initial zoom.
  static void Feed(RawPointer::Kind kind, int finger, float x) {
    const float pixels = x * static_cast<float>(Display::Height()) / 10;
    Pointers::Feed({.kind = kind, .position = Display::Area().Centre() + Vector2(pixels, 0), .finger = finger});
  }
  float WaitForRestX() {
    Frames(60);
    return main->GetTransform()->Position().x;
  }

  Ref<SceneObject> stage;
  Ref<Camera> main;
};

TEST_F(StoryCameraTest, DragPassesEdgeAndSpringsBackOnRelease) {
  using enum RawPointer::Kind;
  const float edge = -30 + 5 * Display::Aspect();
  for (int finger : {RawPointer::Mouse, 0}) {
    const float before = WaitForRestX();
    Feed(Press, finger, 1);
    Frames();
    Feed(Move, finger, -2);
    EXPECT_NEAR(WaitForRestX(), before + 3, 0.01);
    Feed(Move, finger, 100);
    EXPECT_NEAR(WaitForRestX(), edge - 2, 0.01);
    Feed(Release, finger, 100);
    EXPECT_NEAR(WaitForRestX(), edge, 0.01);
  }
}

TEST_F(StoryCameraTest, ChangedFingersDoNotMakeCameraJump) {
  using enum RawPointer::Kind;
  Feed(Press, 0, -1);
  Frames();
  Feed(Press, 1, 3);
  Frames();
  EXPECT_EQ(main->HalfHeight(), 5);
  Feed(Move, 0, -2), Feed(Move, 1, 4);
  Frames();
  EXPECT_LT(main->HalfHeight(), 5);
  Feed(Release, 1, 4);
  Frames();
  VCamManager::Instance()->SetDragAvailable(false);
  Feed(Move, 0, 4);
  Frames();
  VCamManager::Instance()->SetDragAvailable(true);
  EXPECT_NEAR(WaitForRestX(), 1, 0.01);
}

TEST_F(StoryCameraTest, SwipeWithinOneFrameMovesCamera) {
  using enum RawPointer::Kind;
  const float before = WaitForRestX();
  Feed(Press, 0, 1), Feed(Move, 0, 0), Feed(Release, 0, -2);
  EXPECT_NEAR(WaitForRestX(), before + 3, 0.01);
}

TEST_F(StoryCameraTest, APalmThatRestsNeitherSlowsAPanNorZooms) {
  using enum RawPointer::Kind;
  const float rim = 5 * Display::Aspect() - 0.2f;
  // The player's palm touches the screen: either it has rested there for a second, or it touches the edge. A finger
  // must then move the camera. Palm and finger together must not zoom.
  for (auto [palm, frames] : {std::pair(4.0f, 60), {rim, 1}}) {
    const float before = WaitForRestX();
    Feed(Press, 7, palm);
    Frames(frames);
    Feed(Press, 0, 1), Feed(Move, 0, -2);
    EXPECT_NEAR(WaitForRestX(), before + 3, 0.01);
    EXPECT_EQ(main->HalfHeight(), 5);
    Feed(Release, 0, -2), Feed(Move, 7, palm - 3);
    EXPECT_NEAR(WaitForRestX(), before + 6, 0.01) << "the remaining finger does not move the camera";
    Feed(Release, 7, palm - 3);
  }
}

TEST_F(StoryCameraTest, WheelZoomIsLimitedAndWideViewIsCentred) {
  for (auto [notches, size] : {std::pair{10.0f, 3.75f}, {40.0f, 0.5f}, {-9000.0f, 30.0f}}) {
    Pointers::Feed({.kind = RawPointer::Kind::Wheel, .wheel = {0, notches}});
    Frames();
    EXPECT_FLOAT_EQ(main->HalfHeight(), size);
  }
  EXPECT_NEAR(WaitForRestX(), 0, 0.01);
}

TEST_F(StoryCameraTest, ZoomOutAtEdgeKeepsViewInsideImmediately) {
  using enum RawPointer::Kind;
  stage->FindInTree<DragVCamera2D>()->Edge = {};
  Feed(Press, 0, 0);
  Frames();
  Feed(Move, 0, 100);
  Frames();
  Feed(Release, 0, 100);
  WaitForRestX();
  Pointers::Feed({.kind = Wheel, .wheel = {0, -10}});
  for (int frame = 0; frame < 5; ++frame) {
    Frames();
    EXPECT_NEAR(main->GetTransform()->Position().x, -30 + 6.25f * Display::Aspect(), 0.01);
  }
}

TEST_F(StoryCameraTest, TimelineClipMovesStoryCameraToTargetOnce) {
  Ref<Director> director = stage->Get<Director>();
  director->Source = Template::ReadAsset(Json::Parse(R"({ "type": "Timeline", "fields": { "Tracks": [ { "Clips": [
    { "type": "CamControlClip", "fields": { "Start": 0.1, "Length": 5, "TargetTrans": "Well" } } ] } ] } })"),
                                         "Walk")
                         .As<Timeline>();

  VCamManager::Instance()->SwitchCamTo(VCamManager::EVcam::StoryCam);
  director->Play();
  Frames(10);
  stage->Child("Well")->GetTransform()->SetPosition({});
  Frames(90);
  EXPECT_LT(Vector3::Distance(main->GetTransform()->Position(), {8, 3, -9}), 0.01f);
  EXPECT_EQ(main->HalfHeight(), 3);
  EXPECT_FALSE(stage->FindInTree<DragVCamera2D>()->CamInputControl);

  VCamManager::Instance()->SwitchCamTo(VCamManager::EVcam::DragCam);
  Frames();
  EXPECT_EQ(main->GetTransform()->Position(), Vector3(1, 1, -5));
  EXPECT_TRUE(stage->FindInTree<DragVCamera2D>()->CamInputControl);
}

}  // namespace
