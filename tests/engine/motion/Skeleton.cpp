/*
 * Tests SkeletonSprite with a small bird that has three animations: "sit" loops over 2 seconds,
 * "hop" lasts 1 and "fly" 0.5. Callbacks set by Hear() write letters into heard while Frames()
 * moves time by chosen amounts, so one string shows both the order and the number of the reports.
 */
#include "engine/motion/Skeleton.h"

#include "engine/Engine.h"
#include "engine/files/Json.h"
#include "engine/motion/SkeletonImage.h"
#include "engine/motion/SkeletonSprite.h"

namespace {

constexpr const char* Bird = R"({
  "bones": [{"name": "body"}, {"name": "wing", "parent": "body", "at": [10, 0]}],
  "pictures": {}, "slots": [],
  "skins": [{"name": "grey"}, {"name": "gold"}],
  "animations": {"sit": {"length": 2, "loop": true}, "hop": {"length": 1}, "fly": {"length": 0.5}}})";

struct Skeletons : EngineTest {
  Ref<SkeletonSprite> bird;
  std::string heard;

  void SetUp() override {
    EngineTest::SetUp();
    bird = SceneObject::Make("Bird")->Add<SkeletonSprite>();
    bird->SetData(SkeletonData::Read("Bird", Json::Parse(Bird)));
    bird->Initialise(true);
  }
  // Writes the mark at the start and its capital at each completion. The mark must be a lower-case
  // ASCII letter, since capitals lie 32 below: 'h' gives 'H'.
  void Hear(Ref<Track> track, char mark) {
    track->WhenStarted([this, mark] { heard += mark; });
    track->WhenComplete([this, mark] { heard += static_cast<char>(mark - 32); });
  }
};

TEST_F(Skeletons, TellBeginningsAndEnds) {
  bird->WhenComplete([this] { heard += '.'; });
  Hear(bird->Play("hop", false), 'h');
  Hear(bird->Queue("sit", true), 's');
  EXPECT_EQ(heard, "");
  Frames(1, 0.75);
  EXPECT_EQ(heard, "h");
  Frames(1, 0.75);  // on into the next one, without a gap
  EXPECT_EQ(heard, "hH.s");
  EXPECT_EQ(bird->AnimationName(), "sit");
  EXPECT_FLOAT_EQ(bird->Time(), 0.5f);
  // "sit" goes from 0.5 to 4.25 and so completes at 2 and at 4.
  Frames(1, 3.75);
  EXPECT_EQ(heard, "hH.sS.S.");

  // A looping animation gives way at the end of its pass: from 4.25 it reaches 6 after 1.75
  // seconds, and "fly" gets the other 0.25.
  Ref<Track> sitting = bird->Queue("fly", false);
  EXPECT_TRUE(sitting);
  Frames(1, 2);
  EXPECT_EQ(heard, "hH.sS.S.S.");
  EXPECT_EQ(bird->AnimationName(), "fly");
  Frames(1, 9);
  EXPECT_FALSE(bird->Playing());
  EXPECT_EQ(bird->Time(), 0.5f);
  EXPECT_EQ(heard, "hH.sS.S.S..");
  Frames(3);
  EXPECT_EQ(heard, "hH.sS.S.S..");
}

TEST_F(Skeletons, ACallbackMayPlayTheSameAgain) {
  int hops = 0;
  std::function<void()> again = [&] {
    // The function refers to itself and to hops, so both must outlive the frames below. The third
    // call plays nothing more.
    if (++hops < 3) bird->Play("hop", false)->WhenComplete(again);
  };
  bird->Play("hop", false)->WhenComplete(again);
  Frames(5, 1);
  EXPECT_EQ(hops, 3);
}

TEST_F(Skeletons, AnswerForWhatTheyHave) {
  EXPECT_TRUE(bird->HasAnimation("sit"));
  EXPECT_FALSE(bird->HasAnimation("Sit"));
  EXPECT_FALSE(bird->Play("swim", true));
  EXPECT_TRUE(Logged("swim"));
  EXPECT_TRUE(bird->SetSkin("gold"));
  EXPECT_FALSE(bird->SetSkin("blue"));
  bird->SetAnimationName("sit");
  Frames(1, 0.5);
  // Naming the animation that is already playing must not restart it.
  bird->SetAnimationName("sit");
  EXPECT_EQ(bird->Time(), 0.5f);
  bird->SetAnimationName("");
  EXPECT_EQ(bird->AnimationName(), "");

  bird->SetData({});
  bird->Initialise(true);
  EXPECT_FALSE(bird->IsReady());
  EXPECT_FALSE(bird->Play("sit", true));
  bird->Advance(1);
}

TEST_F(Skeletons, MoveByHandWhenSwitchedOff) {
  bird->SetEnabled(false);
  bird->Play("sit", true);
  Frames(3, 0.5);
  EXPECT_EQ(bird->Time(), 0);
  bird->SetTimeScale(2);
  // The time scale counts here too: 0.25 * 2 = 0.5.
  bird->Advance(0.25f);
  EXPECT_EQ(bird->Time(), 0.5f);
}

TEST_F(Skeletons, StepWithoutTakingMemory) {
  bird->Play("sit", true);
  Frames(2);
  EXPECT_EQ(Allocations([this] { bird->Advance(0.3f); }), 0);
}

TEST_F(Skeletons, AreFoundByWhatTheyShare) {
  EXPECT_EQ(bird->Object()->Get<Skeleton>(), bird);
  auto image = SceneObject::Make("Image")->Add<SkeletonImage>();
  EXPECT_TRUE(image->Object()->Get<Skeleton>());
  EXPECT_FALSE(image->IsReady());
}

}  // namespace
