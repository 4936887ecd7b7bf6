#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/motion/tweens/TweenPlayer.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Control.h"
#include "ui/RaycastEx.h"
#include "ui/behaviours/ButtonAnimation.h"
#include "ui/behaviours/FrameGUIDragObject.h"
#include "ui/behaviours/GlideSimpleVisualControl.h"
#include "ui/behaviours/SwipeGestureRect.h"

namespace {

using BehavioursTest = EngineTest;

TEST_F(BehavioursTest, ButtonHiddenWhilePressedReturnsToNormalSize) {
  Ref<SceneObject> button = Rectangle::New("Button", {})->Object();
  Ref<Rectangle> hit = SceneObject::Make("Hit", button)->Add<RaycastEx>()->Area();
  hit->SetAnchoredPosition({10, 0});
  button->Add<Button>();
  button->Add<ButtonAnimation>();
  Frames();
  Pointers::SendUpwards(button, PointerKind::Down);
  Frames(20);
  EXPECT_FLOAT_EQ(button->GetTransform()->LocalScale().x, 0.85f);
  EXPECT_NEAR(hit->WorldCorners()[2].x, 60, 0.01);
  tweens::EndAllSilently();
  button->SetActive(false);
  button->SetActive(true);
  EXPECT_EQ(button->GetTransform()->LocalScale().x, 1);
  EXPECT_NEAR(hit->Size().x, 100, 0.01);
}

TEST_F(BehavioursTest, ButtonAnimationDoesNotInterruptOtherAnimations) {
  Ref<SceneObject> button = Rectangle::New("Button", {})->Object();
  button->GetTransform()->SetLocalScale({0, 0, 1});  // a scale of 0: the pop-in animation has not begun yet
  button->Add<Button>();
  button->Add<ButtonAnimation>();
  auto press = [&](int frames) {
    Pointers::SendUpwards(button, PointerKind::Down);
    Frames(frames);
    Pointers::SendUpwards(button, PointerKind::Up);
  };
  Frames();
  tweens::ScaleTo(button, Vector3(1, 1, 1), 0.3f);
  tweens::MoveTo(button, {9, 0, 0}, 0.3f);
  Frames(4);
  press(4);  // a press while the pop-in animation is playing
  Frames(40);
  EXPECT_EQ(button->GetTransform()->LocalScale(), Vector3(1, 1, 1));
  EXPECT_EQ(button->GetTransform()->Position().x, 9);
  button->GetTransform()->SetLocalScale({2, 2, 1});
  press(20);
  Frames(40);
  EXPECT_EQ(button->GetTransform()->LocalScale(), Vector3(2, 2, 1));
}

TEST_F(BehavioursTest, ADraggedButtonThatIsHiddenWorksWhenItComesBack) {
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  camera->GetTransform()->SetPosition({0, 0, -10});
  Ref<Rectangle> area = Rectangle::New("Dragged", {});
  area->Object()->Add<FrameGUIDragObject>()->DragTarget = area;
  Ref<Button> button = area->Object()->Add<Button>();
  for (float way : {20, 40}) {
    Pointers::SendUpwards(area->Object(), PointerKind::Down, {.position = {10, 10}, .pressCamera = camera});
    const Vector3 before = area->GetTransform()->Position();
    Pointers::SendUpwards(area->Object(), PointerKind::Drag, {.position = {10 + way, 10}});
    EXPECT_NE(area->GetTransform()->Position(), before);
    area->Object()->SetActive(false);
    area->Object()->SetActive(true);
    EXPECT_TRUE(button->Enabled());
  }
}

TEST_F(BehavioursTest, TwoDraggedButtonsBothWorkAgain) {
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  camera->GetTransform()->SetPosition({0, 0, -10});
  std::vector<Ref<Button>> buttons;
  for (int i = 0; i < 2; ++i) {
    Ref<Rectangle> area = Rectangle::New("Dragged", {});
    area->Object()->Add<FrameGUIDragObject>()->DragTarget = area;
    buttons.push_back(area->Object()->Add<Button>());
    Pointers::SendUpwards(area->Object(), PointerKind::Down, {.position = {10, 10}, .pressCamera = camera});
    Pointers::SendUpwards(area->Object(), PointerKind::Drag, {.position = {90, 10}});
    Pointers::SendUpwards(area->Object(), PointerKind::Up);
    EXPECT_GT(area->GetTransform()->Position().x, 0);
    EXPECT_FALSE(buttons.back()->Enabled());
  }
  Frames(10);
  EXPECT_TRUE(buttons[0]->Enabled() && buttons[1]->Enabled());
}

TEST_F(BehavioursTest, ASwipeIsLongQuickAndAlongItsAxis) {
  auto swipe = SceneObject::Make("Area")->Add<SwipeGestureRect>();
  std::string heard;
  swipe->OnSwipeToLeft.Add([&] { heard = "left"; });
  swipe->OnSwipeToRight.Add([&] { heard = "right"; });
  for (auto [way, seconds, expected] : {std::tuple{Vector2(-80, 0), 0.3, "left"},
                                        {{80, 9}, 0.3, "right"},
                                        {{-80, 0}, 0.6, ""},
                                        {{-40, 0}, 0.3, ""},
                                        {{-60, -80}, 0.3, ""}}) {
    heard.clear();
    Pointers::SendUpwards(swipe->Object(), PointerKind::DragBegin);
    Frames(1, seconds);
    Pointers::SendUpwards(swipe->Object(), PointerKind::Drag, {.position = way});
    Pointers::SendUpwards(swipe->Object(), PointerKind::DragEnd);
    EXPECT_EQ(heard, expected);
  }
}

TEST_F(BehavioursTest, TweensPlayOneAfterAnother) {
  Ref<SceneObject> kite = SceneObject::Make("Kite");
  for (float from : {0.f, 4.f}) {
    Ref<TweenPlayer> glide = kite->Add<TweenPlayer>();
    glide->SetEnabled(false);
    glide->From = {from, 0, 0}, glide->To = {from + 4, 0, 0};
  }
  auto control = kite->Add<GlideSimpleVisualControl>();
  control->tweenMode = GlideSimpleVisualControl::ETweenMode::Sequence;
  for (int play = 0; play < 2; ++play) {
    control->Play();
    Frames(2, 0.25);
    EXPECT_EQ(kite->GetTransform()->Position().x, 2);
    Frames(8, 0.25);
    EXPECT_EQ(kite->GetTransform()->Position().x, 8);
  }
}

}  // namespace
