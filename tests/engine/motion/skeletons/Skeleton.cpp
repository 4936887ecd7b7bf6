/*
 * Tests skeletons in two ways. The Skeletons fixture plays a bird without pictures and checks
 * time, skins and the order of the callbacks, which write into heard. SkeletonPictures draws an
 * arm with two dots into a small window and reads pixels back, which shows where bones, pictures
 * and drawing order put them. Its SetUp() replaces the shared link resolver, so TearDown() has to
 * put the old one back.
 */
#include "engine/motion/skeletons/Skeleton.h"

#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "engine/files/text/Json.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/motion/skeletons/SkeletonSprite.h"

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
  // Subtracting 32 turns a lower-case ASCII letter into its capital, so a start is heard as 'h'
  // and a completion as 'H'.
  void Hear(Ref<Track> track, char mark) {
    track->WhenStarted([this, mark] { heard += mark; });
    track->WhenComplete([this, mark] { heard += static_cast<char>(mark - 32); });
  }
};

TEST_F(Skeletons, AnimationStartsAndEndsAreReported) {
  // This callback belongs to the skeleton and not to one track. It comes after the track's own, so
  // a completed "hop" gives "H." and then the next start gives "s".
  bird->WhenAnyComplete([this] { heard += '.'; });
  Hear(bird->Play("hop", false), 'h');
  Hear(bird->Queue("sit", true), 's');
  EXPECT_EQ(heard, "");
  Frames(1, 0.75);
  EXPECT_EQ(heard, "h");
  Frames(1, 0.75);  // only a part of this time belongs to the first animation; the rest must be spent in the next one
  EXPECT_EQ(heard, "hH.s");
  EXPECT_EQ(bird->AnimationName(), "sit");
  EXPECT_FLOAT_EQ(bird->Time(), 0.5f);
  Frames(1, 3.75);
  EXPECT_EQ(heard, "hH.sS.S.");

  // "sit" stands at 4.25 and loops, so "fly" begins when the current pass ends at 6, which is 1.75
  // seconds into the next frame.
  Ref<Track> sitting = bird->Queue("fly", false);
  EXPECT_TRUE(sitting);
  Frames(1, 2);
  EXPECT_EQ(heard, "hH.sS.S.S.");
  EXPECT_EQ(bird->AnimationName(), "fly");
  // Nothing was set to hear "fly" itself, so this adds just a dot. Its time stops at its length,
  // and later frames don't report the end again.
  Frames(1, 9);
  EXPECT_FALSE(bird->Playing());
  EXPECT_EQ(bird->Time(), 0.5f);
  EXPECT_EQ(heard, "hH.sS.S.S..");
  Frames(3);
  EXPECT_EQ(heard, "hH.sS.S.S..");
}

TEST_F(Skeletons, EndCallbackCanReplaySameAnimation) {
  int hops = 0;
  std::function<void()> again = [&] {
    // Plays from inside the completion callback, while the skeleton is still in its step. The
    // function refers to itself and to hops by reference, so both must outlive the frames.
    if (++hops < 3) bird->Play("hop", false)->WhenComplete(again);
  };
  bird->Play("hop", false)->WhenComplete(again);
  Frames(5, 1);
  EXPECT_EQ(hops, 3);
}

TEST_F(Skeletons, UnknownAnimationsAndSkinsAreRefused) {
  EXPECT_TRUE(bird->HasAnimation("sit"));
  EXPECT_FALSE(bird->HasAnimation("Sit"));
  EXPECT_FALSE(bird->Play("swim", true));
  EXPECT_TRUE(TakeLogged("swim"));
  EXPECT_TRUE(bird->SetSkin("gold"));
  EXPECT_FALSE(bird->SetSkin("blue"));
  bird->SwitchAnimation("sit");
  Frames(1, 0.5);
  // Switching to the animation that is already playing must keep its time, unlike a new start.
  bird->SwitchAnimation("sit");
  EXPECT_EQ(bird->Time(), 0.5f);
  bird->SwitchAnimation("");
  EXPECT_EQ(bird->AnimationName(), "");

  bird->SetData({});
  bird->Initialise(true);
  EXPECT_FALSE(bird->IsInitialised());
  EXPECT_FALSE(bird->Play("sit", true));
  // There is no data to move now; the call just has to return.
  bird->Advance(1);
}

TEST_F(Skeletons, DisabledSkeletonAdvancesOnlyManually) {
  bird->SetEnabled(false);
  bird->Play("sit", true);
  Frames(3, 0.5);
  EXPECT_EQ(bird->Time(), 0);
  bird->SetTimeScale(2);
  bird->Advance(0.25f);
  EXPECT_EQ(bird->Time(), 0.5f);
}

TEST_F(Skeletons, SkeletonStepAllocatesNothing) {
  bird->Play("sit", true);
  // Lets the animation start before the step that is measured.
  Frames(2);
  EXPECT_EQ(Allocations([this] { bird->Advance(0.3f); }), 0);
}

TEST_F(Skeletons, TemplateSetsSkinAndStartAnimation) {
  LinkResolver links = LinkResolver::Default();
  // Answers any link with the bird's own data, so the name in the template doesn't matter.
  links.asset = [this](const TypeInfo&, const std::string&) { return bird->Data().Held(); };
  auto copy = Template::Read(Json::Parse(R"({"name": "Bird", "components": [{"type": "SkeletonSprite",
    "fields": {"data": "Bird", "skin": "gold", "animation": "sit", "hidden": true}}]})"),
                             "Bird.prefab", links)
                  ->Copy()
                  ->Get<SkeletonSprite>();
  EXPECT_TRUE(copy->Hidden());
  // The copy starts "sit" without a call to Play(), and its time moves on although it is hidden.
  Frames(1, 0.5);
  EXPECT_EQ(copy->AnimationName(), "sit");
  EXPECT_EQ(copy->Time(), 0.5f);
}

TEST_F(Skeletons, SkeletonTypesAreFoundByBaseClass) {
  EXPECT_EQ(bird->Object()->Get<Skeleton>(), bird);
  auto image = SceneObject::Make("Image")->Add<SkeletonImage>();
  EXPECT_TRUE(image->Object()->Get<Skeleton>());
  EXPECT_FALSE(image->IsInitialised());
}

/// Draws a skeleton with a red dot on its arm and a blue dot on its hand, and reads the pixels.
struct SkeletonPictures : EngineTest {
  Window window{"test", 40, 40, true};
  // Copied when the fixture is made, before SetUp() changes the resolver that other tests share.
  LinkResolver before = LinkResolver::Default();
  Ref<SkeletonSprite> arm;

  void SetUp() override {
    EngineTest::SetUp();
    // Multiplies the texture by the colour, which lets the same dot appear red in one slot and
    // blue in the other.
    Shaders::Add(
        Shader::Read("shader Skeletons/Default\n_MainTex texture white\n---\n"
                     "vec4 Shade() { return Pixel(_MainTex, uv) * colour; }",
                     "test"));
    // Must be in place before SkeletonData::Read() below, which has no resolver passed to it. The
    // sprite is 4 by 4 pixels with its joint in the middle.
    LinkResolver::Default().asset = [](const TypeInfo&, const std::string&) -> std::shared_ptr<Tracked> {
      return Sprite::Create(Texture::Create(4, 4), {0, 0, 4, 4}, {0.5f, 0.5f}).Held();
    };
    auto camera = SceneObject::Make("Eye")->Add<Camera>();
    // With 20 of the 40 pixels above the centre, one sprite pixel covers one screen pixel, so bone
    // positions can be read as pixel offsets.
    camera->SetHalfHeight(20 / Sprite::DefaultPixelsPerUnit);
    arm = SceneObject::Make("Arm")->Add<SkeletonSprite>();
    arm->SetData(SkeletonData::Read("Arm", Json::Parse(R"({
      "bones": [{"name": "arm", "at": [8, 0], "turn": 90}, {"name": "hand", "parent": "arm", "at": [8, 0]}],
      "pictures": {"dot": {"sprite": "Dot"}, "high": {"sprite": "Dot", "joint": [2, -4]}},
      "slots": [{"name": "arm", "bone": "arm", "picture": "dot", "colour": [1, 0, 0]},
                {"name": "hand", "bone": "hand", "picture": "dot", "colour": [0, 0, 1]}],
      "animations": {
        "rest": {"length": 1},
        "reach": {"length": 1, "bones": {"arm": {"turn": [[0, -90]]}}},
        "hide": {"length": 1, "slots": {"hand": {"picture": [[0, null]]}}},
        "lift": {"length": 1, "slots": {"hand": {"picture": [[0, "high"]]}}},
        "cover": {"length": 1, "bones": {"hand": {"move": [[0, -8, 0]]}}},
        "slip": {"length": 1, "bones": {"hand": {"move": [[0, -8, 0]]}}, "order": [[0, "hand", "arm"]]}}})")));
    arm->Initialise(true);
  }
  void TearDown() override {
    LinkResolver::Default() = before;
    EngineTest::TearDown();
  }
  /// Returns the colour of a pixel: 'r', 'b' or '-' for neither. (0, 0) is the centre of the screen.
  char At(int x, int y) const {
    // Four bytes make a pixel and 40 pixels a row. (8, 8) is column 28 of row 28, at byte (28 * 40
    // + 28) * 4 = 4592. Both x and y must lie between -20 and 19.
    const uint8_t* pixel = &_seen.pixels[((20 + y) * 40 + 20 + x) * 4];
    return pixel[0] > 128 ? 'r' : pixel[2] > 128 ? 'b' : '-';
  }
  void DrawAndReadScreen() {
    // A frame of length 0 draws the pose without moving time, so the keys at time 0 are what is
    // seen.
    Frames(1, 0);
    _seen = Graphics::ReadScreen(40, 40);
  }

 private:
  Picture _seen;
};

TEST_F(SkeletonPictures, AttachmentsFollowTheirBones) {
  struct Case {
    const char* animation;
    char arm, above, aside, left;  // the colours at the pixels (8, 0), (8, 8), (16, 0) and (2, 8)
  };
  // At rest the arm's turn of 90° puts the hand at (8, 8). "reach" adds -90°, which moves it to
  // (16, 0). "lift" uses a picture whose joint lies outside it, so the dot lands at (2, 8).
  // "cover" and "slip" both move the hand onto the arm; the later slot wins, and "slip" swaps the
  // two.
  Case cases[] = {{"rest", 'r', 'b', '-', '-'}, {"reach", 'r', '-', 'b', '-'}, {"hide", 'r', '-', '-', '-'},
                  {"lift", 'r', '-', '-', 'b'}, {"cover", 'b', '-', '-', '-'}, {"slip", 'r', '-', '-', '-'}};
  for (const Case& one : cases) {
    arm->Play(one.animation, false);
    DrawAndReadScreen();
    EXPECT_EQ(At(8, 0), one.arm) << one.animation;
    EXPECT_EQ(At(8, 8), one.above) << one.animation;
    EXPECT_EQ(At(16, 0), one.aside) << one.animation;
    EXPECT_EQ(At(2, 8), one.left) << one.animation;
  }
  // Must undo the move and the order that "slip" left behind, or the mirrored hand would not be at
  // (-8, 8).
  arm->Play("rest", false);
  arm->GetTransform()->SetLocalScale({-1, 1, 1});
  DrawAndReadScreen();
  EXPECT_EQ(At(-8, 8), 'b');
  arm->SetHidden(true);
  DrawAndReadScreen();
  EXPECT_EQ(At(-8, 8), '-');
}

}  // namespace
