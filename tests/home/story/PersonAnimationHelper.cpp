#include "home/story/animation/PersonAnimationHelper.h"

#include "config/sheets/home/AnimationKeyFrameSheet.h"
#include "home/story/Bodies.h"
#include "home/story/persons/Person.h"

namespace {

using Names = std::vector<std::string>;

struct PersonAnimations : BodyTest {
  void SetUp() override {
    BodyTest::SetUp();
    person = SceneObject::Make("Ansel")->Add<Tessel::Construct::Person>();
    person->SetEnabled(false);
    person->drawableObject = body;
    helper.Init(person);
    helper.PlayAnimation("zhanli");
  }
  void Update() override {
    std::string now = (body->AnimationScale() < 0 ? "-" : "") + helper.CurrentAnimation();
    if (played.empty() || played.back() != now) played.push_back(now);
    BodyTest::Update();
    helper.UpdateAnimation();
  }
  /// Returns the animations that play during this time. A "-" marks one that plays backwards.
  Names Watch(float seconds) {
    played.clear();
    Pass(seconds);
    return played;
  }

  Ref<Tessel::Construct::Person> person;
  PersonAnimationHelper helper;
  Names played;
};

TEST_F(PersonAnimations, PoseIsEnteredOnceAndLeftInReverse) {
  for (const char* request : {"sit", "sit_down"}) {
    helper.PlayAnimation(request);
    EXPECT_EQ(Watch(1.5f), (Names{"sit_down", "sit"}));
    helper.PlayAnimation("sit_drink");
    EXPECT_EQ(Watch(2.5f), (Names{"sit_drink", "sit"}));
    helper.PlayAnimation("talk");
    Pass(0.2f);
    helper.PlayAnimation("nod");  // requested while the character is still getting up
    EXPECT_TRUE(helper.IsSwitching);
    EXPECT_EQ(Watch(2), (Names{"-sit_down", "nod", "zhanli"}));
    EXPECT_FALSE(helper.IsSwitching);
  }
}

TEST_F(PersonAnimations, TurnAnimationEndsAtFinalBodyDirection) {
  for (float degree : {40.0f, -135.0f, 180.0f}) {
    body->SetBodyDegreeTarget(0, true);
    body->SetBodyDegreeTarget(degree, false);
    body->IsUseAnimationFace = true, body->IsUseAnimationFaceOver = false;
    body->SetAnimatorParamFloat("Blend", std::abs(degree) / 180);
    helper.PlayAnimation(degree < 0 ? "zuozhuan_blend" : "youzhuan_blend");
    Pass(0.38f);
    EXPECT_NEAR(DeltaAngle(degree, Facing("Bip001")), 0, 3);
    EXPECT_EQ(body->CurrentBodyDegree(), 0);
    Pass(0.5f);
    EXPECT_NEAR(DeltaAngle(degree, Facing("Bip001")), 0, 0.1f);
    EXPECT_FALSE(body->IsUseAnimationFace);
  }
}

TEST_F(PersonAnimations, ReplacementAnimationStartsImmediatelyAndBecomesIdle) {
  helper.ReplaceAnimation("zhanli", "carry");
  EXPECT_EQ(helper.CurrentAnimation(), "carry");
  helper.PlayAnimation(Names{"nod", "shake"});
  EXPECT_EQ(Watch(3), (Names{"nod", "shake", "carry"}));
  helper.ReplaceAnimation("zhanli", "");
  person->IsAnimationAutoIdle = false;
  helper.PlayAnimation("nod");
  EXPECT_EQ(Watch(2), Names{"nod"});
}

TEST_F(PersonAnimations, OnlyInterruptedReverseAnimationHidesItsProp) {
  Names keys;
  body->OnAnimationKeyTrigger = [&](Shared<const AnimationKeyFrameData> key) {
    keys.push_back(key->KeyName);
    helper.PlayReverseAnimation("shrug");
  };
  helper.PlayAnimation("pick_up");
  helper.PlayReverseAnimation("nod");
  helper.PlayReverseAnimation("pick_up");
  EXPECT_EQ(keys, Names());
  helper.PlayReverseAnimation("shake");
  EXPECT_EQ(keys, Names{"HideLinkObj"});
  EXPECT_EQ(Watch(2), (Names{"-shrug", "zhanli"}));  // the handler above has requested "shrug" after "shake"
}

TEST_F(PersonAnimations, AnimationsWithoutBodyEndImmediately) {
  person->drawableObject = nullptr;
  helper.PlayAnimation(Names{"nod", "sit"});
  Pass(0.1f);
  EXPECT_FALSE(helper.IsSwitching);
  EXPECT_FALSE(helper.IsAnimationPlaying("sit"));
}

}  // namespace
