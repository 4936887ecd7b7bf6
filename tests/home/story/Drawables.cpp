#include "config/sheets/home/AnimationKeyFrameSheet.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/files/Binary.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/text/Json.h"
#include "engine/motion/Animator.h"
#include "engine/script/ScriptTable.h"
#include "engine/script/Scripts.h"
#include "home/story/Bodies.h"
#include "home/story/animation/AnimationPositionLerp.h"
#include "home/story/drawables/LinkObject.h"
#include "home/story/persons/PersonManager.h"

namespace {

struct Drawables : BodyTest {
  Ref<LinkObject> Box() {
    Ref<LinkObject> box = Resources::Load<SceneObject>("Prefab/Model/Props/box")->Copy()->Get<LinkObject>();
    box->OnSpawned();
    box->SetLinkTarget(Bone("link_L"));
    return box;
  }
};

TEST_F(Drawables, HeadTurnIsLimitedAndDoesNotAccumulate) {
  Frames();
  body->PlayAnimation("zhanli", false);
  body->SetBodyDegreeTarget(170, true);
  body->SetHeadDegreeTarget(-170, true);
  body->SetHeadDegreeTarget(-170, true);
  EXPECT_NEAR(DeltaAngle(170, Facing("Bip001 Head")), 20, 1);
  body->LookAt({0, 1, 0});
  body->SetHeadDegreeTarget(100, false);
  int tree = SceneObject::TreeVersion();
  Pass(2);
  EXPECT_EQ(SceneObject::TreeVersion(), tree);
  EXPECT_EQ(body->CurrentBodyDegree(), -90);
  EXPECT_NEAR(Facing("Bip001 Head"), -120, 1);
}

TEST_F(Drawables, WalkingFeetDoNotSlide) {
  for (auto [clip, speed] : {std::pair("zoulu", 3.0f), {"tixiangzizoulu", 3.0f}, {"paobu", 5.4f}}) {
    body->PlayAnimation(clip, false);
    body->UpdateFrame(Step * 2);
    Vector3 planted = Bone("FootL")->Position();
    body->UpdateFrame(Step * 4);
    EXPECT_LT(Vector3::Distance(Bone("FootL")->Position() + Vector3(speed * Step * 4, 0), planted), 0.02f) << clip;
  }
}

TEST_F(Drawables, ACrossFadeAlwaysEnds) {
  body->PlayAnimation("no such clip", true);
  EXPECT_TRUE(TakeLogged("no such clip"));
  EXPECT_TRUE(body->IsAnimationPlaying("no such clip"));
  Pass(0.5f);
  EXPECT_FALSE(body->IsAnimationPlaying("no such clip"));

  body->PlayAnimation("talk", true);
  body->PlayAnimation("sit", false);
  EXPECT_FALSE(body->IsAnimationPlaying("talk"));
  body->PlayAnimation("talk", true);
  body->PlayReverseAnimation("pick_up");
  EXPECT_FALSE(body->IsAnimationPlaying("talk"));
}

TEST_F(Drawables, PartnerSimulationRestoresCurrentAnimation) {
  Ref<Transform> partner = SceneObject::Make("Partner")->GetTransform();
  body->PlayAnimation("nod", true);
  Pass(0.1f);
  body->SimluteLinkTransform(partner, "hand_over", 180, "link01");
  EXPECT_NEAR(partner->Position().x, -1.2f, 0.001f);
  EXPECT_NEAR(Facing("Bip001"), 0, 0.1f);
  EXPECT_NEAR(body->GetAnimationTime(), 0.1f, 0.001f);
  EXPECT_TRUE(body->IsAnimationPlaying("nod"));
  Pass(1);
  EXPECT_FALSE(body->IsAnimationPlaying("nod"));
}

TEST_F(Drawables, AnimationKeysFireOncePerLoopInBothDirections) {
  int steps = 0;
  body->OnAnimationKeyTrigger = [&](Shared<const AnimationKeyFrameData> key) {
    steps += key->KeyName == "PlayStepAudio";
  };
  body->PlayAnimation("zoulu", true);
  Pass(1.6f);
  EXPECT_EQ(steps, 6);
  body->SetAnimationScale(-1);
  Pass(1.6f);
  EXPECT_EQ(steps, 12);
}

TEST_F(Drawables, ChangedSkinKeepsBonesAndAlpha) {
  Ref<SceneObject> root = body->MyTransform()->Object();
  Ref<ModelDrawing> own = root->FindInTree<ModelDrawing>();
  body->SetAlphaTarget(0.5f, true);
  body->ChangeSkin("Ansel_winter");
  Ref<ModelDrawing> winter = root->FindInTree<ModelDrawing>();
  EXPECT_NE(winter, own);
  EXPECT_EQ(winter->Bones()[0], Bone("Bip001 Pelvis"));
  EXPECT_EQ(AlphaOf(root), 0.5f);
  body->SetAlphaTarget(0, false);
  Pass(1);
  EXPECT_EQ(AlphaOf(root), 0);
  body->ChangeSkin("Ansel");
  EXPECT_EQ(root->FindInTree<ModelDrawing>(), own);
  EXPECT_EQ(AlphaOf(root), 0);
}

TEST_F(Drawables, MissingDrawableIsLoggedAndReturnsNull) {
  EXPECT_FALSE(DrawableObject::CreateObject("Nobody"));
  EXPECT_TRUE(TakeLogged("There is no drawable Nobody"));
  EXPECT_FALSE(DrawableObject::CreateObject(DrawableObject::DrawType::Model, "Nothing", "Ghost",
                                            [](Shared<DrawableObject>) { FAIL(); }));
  EXPECT_TRUE(TakeLogged("Ghost has no body"));
  TakeLogged("Nothing");
  EXPECT_THROW(ModelMesh::Read(Bytes{'M', 'D', 'L', '1', 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}), BinaryError);
}

TEST_F(Drawables, SkeletonReturnsToIdleAfterAnimationAndWalks) {
  body = DrawableObject::CreateObject("Cat");
  body->PlayAnimation("wave", true);
  Pass(2.5f);
  EXPECT_NEAR(body->GetAnimationTime(), 0.5f, 0.01f);
  EXPECT_TRUE(body->IsAnimationPlaying("zhanli"));
  EXPECT_FALSE(body->IsAnimationPlaying("wave"));
  body->PlayAnimation("zoulu", true);
  EXPECT_TRUE(body->IsAnimationPlaying("zoulu"));
  EXPECT_FALSE(body->IsAnimationPlaying("zhanli"));
}

TEST_F(Drawables, DestroyedPropReturnsToPoolOnce) {
  std::string despawn = "Override('" + std::string(TypeOf<PersonManager>().name) + ".DespawnLinkObject', ";
  for (bool atOnce : {true, false}) {
    RunScript("Returns = 0; " + despawn + "function() Returns = Returns + 1 end)", "count");
    Ref<LinkObject> box = Box();
    Pass(0.5f);
    box->DoDestroy(atOnce);
    EXPECT_EQ(ScriptGlobal<int>("Returns"), atOnce);
    Pass(0.5f);
    box->DoDestroy(true);
    EXPECT_EQ(ScriptGlobal<int>("Returns"), 1);
  }
  RunScript(despawn + "nil)", "restore");
}

TEST_F(Drawables, ExternalPropIsRestoredAfterRelease) {
  Ref<SceneObject> broom = Resources::Load<SceneObject>("Prefab/Model/Broom")->Copy(), shadow = broom->Child("Shadow");
  Ref<Transform> grip = broom->Child("link_grip")->GetTransform();
  const Vector3 rest = grip->LocalPosition();
  Ref<LinkObject> prop = PersonManager::Instance()->ShowLinkObject(broom, Bone("link_L"));
  Pass(0.2f);
  EXPECT_LT(Vector3::Distance(grip->Position(), Bone("link_L")->Position()), 0.001f);
  EXPECT_FALSE(shadow->Active());
  prop->DoDestroy(false);
  Pass(1);
  EXPECT_EQ(AlphaOf(broom), 1);
  EXPECT_EQ(grip->LocalPosition(), rest);
  EXPECT_EQ(grip->LocalScale(), Vector3(1, 1, 1));
  EXPECT_TRUE(shadow->Active());
}

TEST_F(Drawables, CharacterWithPropFadesEvenlyWithoutAllocating) {
  constexpr int Size = 64;
  Window window("test", Size, Size, true);
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  camera->SetHalfHeight(2.5f);
  camera->SetBackground({0, 0, 0, 1});
  Ref<LinkObject> box = Box();
  body->SetBodyDegreeTarget(60, true);
  body->PlayAnimation("tixiangzizoulu", true);
  Pass(2);
  EXPECT_EQ(Renderer::LastFrameCounts().calls, 2);
  EXPECT_EQ(Allocations([&] {
              for (int frame = 0; frame < 40; ++frame) Update();
            }),
            0);

  auto photograph = [&](float alpha) {
    body->SetAlphaTarget(alpha, true);
    box->SetAlpha(alpha, true);
    Renderer::DrawFrame();
    return Graphics::ReadScreen(Size, Size).pixels;
  };
  Bytes whole = photograph(1), half = photograph(0.5f);
  // `lit` counts the bright pixels, `even` those that are half as bright at half opacity. Not all are: outlines are
  // drawn over the body, so they fade a little less.
  int lit = 0, even = 0;
  for (size_t at = 0; at < whole.size(); at += 4)
    if (whole[at] > 60) ++lit, even += std::abs(whole[at] - 2 * half[at]) < 40;
  EXPECT_GT(lit, 100);
  EXPECT_GT(even, lit * 0.6);
  photograph(0);
  EXPECT_EQ(Renderer::LastFrameCounts().vertices, 0);
}

TEST_F(Drawables, AnimatedPathLeadsToTargetsAtNormalSpeed) {
  Ref<SceneObject> stage = SceneObject::Make("Stage");
  Ref<Animator> animator = stage->Add<Animator>();
  animator->SetSource(
      Controller::Read("Way", Json::Parse(R"({"states": [{"name": "Fly", "next": "Rest"}, {"name": "Rest"}]})")));
  animator->ExchangeClip(
      StateKeyOf("Fly"),
      Clip::Read(
          "Fly",
          Json::Parse(
              R"({"tracks": [{"path": "Star", "value": "position", "keys": [[0, 0, 0, "corner"], [1, 1, 0, "corner"]]}]})")));
  for (const char* name : {"Star", "Tail"}) {
    Ref<AnimationPositionLerp> lerp = SceneObject::Make(name, stage)->Add<AnimationPositionLerp>();
    lerp->LerpAnimator = animator;
    lerp->AnimationName = "Fly";
    lerp->RecordPosition = {{0, 0}, {1, 0}};
    lerp->SetRealPosition(0, {10, 3});
    lerp->SetRealPosition(1, {20, 7});
    lerp->PlayAnimator();
  }
  Frames(30);
  EXPECT_LT(Vector3::Distance(stage->Child("Star")->GetTransform()->Position(), {15, 3}), 0.2f);
  Frames(40);
  EXPECT_TRUE(animator->Enabled());
}

}  // namespace
