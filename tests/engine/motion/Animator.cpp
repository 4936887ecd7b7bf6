/*
 * Tests the playing of clips: states, blends and triggers of an Animator, single clips in a
 * ClipPlayer, and the curves that ReadCurves() makes from keys. The Animators fixture builds a
 * chest with a child "Lid" and a Lamp; Use() gives the animator a controller from JSON and puts
 * the clips into its states. Tests then move time with Advance(), or with Frames() to let the
 * engine do it, and read the result from the lid and the lamp.
 */
#include "engine/motion/Animator.h"

#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/SpriteDrawing.h"
#include "engine/files/text/Json.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Keys.h"
#include "engine/motion/Lamp.h"

namespace {

Asset<Clip> ClipOf(std::string name, const std::string& json) { return Clip::Read(std::move(name), Json::Parse(json)); }

/// A chest with a lid, a lamp and an animator.
struct Animators : EngineTest {
  Ref<SceneObject> chest, lid;
  Ref<Lamp> lamp;
  Ref<Animator> animator;

  void SetUp() override {
    EngineTest::SetUp();
    chest = SceneObject::Make("Chest");
    lid = SceneObject::Make("Lid", chest);
    lamp = chest->Add<Lamp>();
    animator = chest->Add<Animator>();
  }
  /// Creates these states for the animator, and gives each state the clip of the same name.
  void Use(const std::string& states, std::vector<Asset<Clip>> clips) {
    // The states come without brackets, so that a test can pass one or several. The controller
    // must be set first, since ExchangeClip() looks for a state by a key made from the clip's
    // name.
    animator->SetSource(Controller::Read("Chest", Json::Parse("{\"states\": [" + states + "]}")));
    for (const Asset<Clip>& clip : clips) animator->ExchangeClip(StateKeyOf(clip->Name()), clip);
  }
  void Use(const Asset<Clip>& clip) {
    Use("{\"name\": \"" + clip->Name() + "\", \"loop\": " + (clip->Loops() ? "true" : "false") + "}", {clip});
  }
  float Height() const { return lid->GetTransform()->LocalPosition().y; }
};

TEST_F(Animators, BlendAdvancesEvenIfStateIsPaused) {
  auto at = [](const char* name, int height, int degrees) {
    return ClipOf(name,
                  fmt::format(R"({{"length": 2, "tracks": [{{"path": "Lid", "value": "position.y", "keys": [[0, {}]]}},
      {{"path": "Lid", "value": "rotation.z", "keys": [[0, {}]]}}]}})",
                              height, degrees));
  };
  Use(R"({"name": "Low"}, {"name": "High", "paced": true}, {"name": "Deep"})",
      {at("Low", 0, 340), at("High", 8, 20), at("Deep", -4, 0)});
  // "High" is paced, so at 0 its time stands still while the blend goes on.
  animator->SetNumber("MoveScale", 0);
  // Half of the old state's 2 seconds makes a blend of 1 second. After 0.5 seconds it is halfway:
  // (0 + 8) / 2 = 4.
  animator->BlendTo("High", Blend::FractionOfOldStateLength(0.5f));
  animator->Advance(0.5f);
  EXPECT_FLOAT_EQ(Height(), 4);
  EXPECT_NEAR(DeltaAngle(0, lid->GetTransform()->LocalAngles().z), 0,
              0.01f);  // 340° to 20° goes through 0°, the short way
  EXPECT_TRUE(animator->Current().Is("Low"));
  EXPECT_EQ(animator->NextOrCurrent().time, 0);

  animator->BlendTo("Deep", Blend::Seconds(1));
  animator->Advance(0);
  EXPECT_FLOAT_EQ(Height(), 4);  // the new blend starts from the current pose, without a jump
  // A step backwards still drives the blend forwards: halfway from 4 to -4 is 0, and the next half
  // second completes it.
  animator->Advance(-0.5f);
  EXPECT_FLOAT_EQ(Height(), 0);
  animator->Advance(0.5f);
  EXPECT_TRUE(animator->Current().Is("Deep"));

  animator->BlendTo("High", Blend::Seconds(1));
  animator->PlayState("Low");
  animator->Advance(0.1f);
  EXPECT_FALSE(animator->Blending());
  EXPECT_EQ(Height(), 0);
}

TEST_F(Animators, ClipsAnimateNamedFields) {
  auto picture = lid->Add<SpriteDrawing>();
  Use(ClipOf("All", R"({"tracks": [
    {"path": "Lid", "value": "position.y", "keys": [[0, 0, "corner"], [1, 4, "corner"]]},
    {"path": "Lid", "value": "rotation.z", "keys": [[0, 20]]},
    {"path": "Lid", "value": "scale", "keys": [[0, 2, 3]]},
    {"path": "Lid", "value": "colour.a", "keys": [[0, 1], [1, 0]]},
    {"path": "Lid", "value": "active", "keys": [[0, true], [0.5, false]]},
    {"value": "Lamp.Brightness", "keys": [[0, 7]]},
    {"value": "Lamp.Lit", "keys": [[0, false], [0.4, true]]},
    {"value": "Lamp.Shade.y", "keys": [[0, 5]]},
    {"value": "Lamp.warmth", "keys": [[0, 9]]}]})"));
  lid->GetTransform()->SetLocalPosition({8, 8, 8});
  // The corner keys give a straight line, so y is 4 * 0.25 = 1. The alpha keys are smooth: 1 - (3
  // * 0.25² - 2 * 0.25³) is about 0.84, and halfway it is 0.5.
  animator->Advance(0.25f);
  EXPECT_EQ(lid->GetTransform()->LocalPosition(), Vector3(8, 1, 8));
  EXPECT_NEAR(lid->GetTransform()->LocalAngles().z, 20, 1e-3f);
  EXPECT_EQ(lid->GetTransform()->LocalScale(), Vector3(2, 3, 1));
  EXPECT_GT(picture->Alpha(), 0.5f);
  EXPECT_TRUE(lid->Active());
  animator->Advance(0.25f);
  EXPECT_FLOAT_EQ(picture->Alpha(), 0.5f);
  EXPECT_FALSE(lid->Active());
  EXPECT_EQ(lamp->Brightness, 7);
  EXPECT_TRUE(lamp->Lit);
  EXPECT_EQ(lamp->Shade, Vector2(0, 5));
  EXPECT_EQ(lamp->Warmth(), 9);
  EXPECT_EQ(lamp->Heard, "w");  // the clip calls SetWarmth() once, because the value doesn't change
}

TEST_F(Animators, ClipFindsRecreatedChildByPath) {
  Use(ClipOf("Lift", R"({"tracks": [{"path": "Lid", "value": "position.y", "keys": [[0, 3]]}]})"));
  animator->Advance(0);
  EXPECT_EQ(Height(), 3);
  lid->Destroy();
  animator->Advance(0);
  lid = SceneObject::Make("Lid", chest);
  // Height() now reads the new lid, so 3 means that the clip has let go of the old one and looked
  // the path up again.
  animator->Advance(0);
  EXPECT_EQ(Height(), 3);
}

TEST_F(Animators, ClipCallsRunOncePerPass) {
  const char* calls = R"("calls": [
    {"time": 0, "operation": "OnTick"}, {"time": 0.5, "operation": "OnSay", "value": "half"},
    {"time": 1, "operation": "OnLook", "value": 1}])";
  struct Case {
    const char* name;
    bool loops;
    float from;
    std::vector<float> steps;
    std::string heard;
  };
  // A call runs when a forward step passes its time. In "a long one", 2.25 seconds hold two whole
  // passes and the start of a third, which gives ".halfM" twice and then ".". Steps of nothing and
  // steps backwards call nothing, but time that is played again after a step back calls again.
  Case cases[] = {{"a step of nothing", true, 0, {0, 0}, ""},
                  {"small steps", true, 0, {0.25f, 0.25f, 0.25f, 0.25f, 0.25f}, ".halfM."},
                  {"a long one", true, 0, {2.25f}, ".halfM.halfM."},
                  {"once", false, 0, {0.75f, 5, 5}, ".halfM"},
                  {"begun behind one", false, 0.75f, {5}, "M"},
                  {"backwards", true, 0.75f, {-0.5f, -0.5f}, ""},
                  {"back and forth", false, 0, {0.75f, -0.5f, 0.5f}, ".halfhalf"}};
  for (const Case& one : cases) {
    Use(ClipOf("Tick", std::string(one.loops ? "{\"loop\": true, " : "{") + calls + "}"));
    animator->PlayState("Tick", one.from);
    lamp->Heard.clear();
    for (float step : one.steps) animator->Advance(step);
    EXPECT_EQ(lamp->Heard, one.heard) << one.name;
  }
}

TEST_F(Animators, ClipCallCanDestroyItsObject) {
  Use(ClipOf("Leave",
             R"({"calls": [{"time": 0, "operation": "DestroyOwnObject"}, {"time": 0, "operation": "OnTick"}]})"));
  Frames(3);
  EXPECT_FALSE(chest);
}

// The trigger "Open" leads from "Closed" to "Opening", which runs once and goes on to the state
// "Open". Use() puts the list brackets around these states.
constexpr const char* Chest = R"({"name": "Closed", "on": {"Open": "Opening"}},
                                 {"name": "Opening", "loop": false, "next": "Open"}, {"name": "Open", "loop": true})";

TEST_F(Animators, AnimatorFollowsStateTransitions) {
  auto at = [](std::string name, int height) {
    return ClipOf(name, "{\"length\": 1, \"tracks\": [{\"path\": \"Lid\", \"value\": \"position.y\", \"keys\": [[0, " +
                            std::to_string(height) + "]]}]}");
  };
  Use(Chest, {at("Closed", 0), at("Opening", 1), at("Open", 2)});
  EXPECT_EQ(animator->Current().key, 0);
  Frames(1, 0.1);
  EXPECT_TRUE(animator->Current().Is("Base Layer.Closed"));
  EXPECT_TRUE(animator->Current().Playing());

  animator->Raise("Open");
  EXPECT_TRUE(animator->Current().Is("Closed"));
  Frames(1, 0.4);
  EXPECT_TRUE(animator->Current().Is("Opening"));
  EXPECT_EQ(Height(), 1);
  Frames(1, 1.0);  // only a part of this second belongs to "Opening"; the rest must be spent in the next state
  EXPECT_TRUE(animator->Current().Is("Open"));
  // 0.4 seconds were already spent in "Opening", so 0.6 of this second complete it and 0.4 remain.
  EXPECT_NEAR(animator->Current().time, 0.4f, 1e-5f);
  EXPECT_EQ(Height(), 2);

  EXPECT_TRUE(PlayStateOn(chest, "Opening"));
  // PlayStateOn() has accepted the state, but the switch waits for the next step, even one of
  // length 0.
  EXPECT_TRUE(animator->Current().Is("Open"));
  animator->Advance(0);
  EXPECT_TRUE(animator->Current().Is("Opening"));
  EXPECT_FALSE(animator->PlayState("Melt"));
  EXPECT_TRUE(TakeLogged("Melt"));
  EXPECT_FALSE(PlayStateOn(lid, "Open"));
}

TEST_F(Animators, AnimatorRestartsWhenObjectIsReactivated) {
  Use(Chest, {});
  // Switching the animator itself off and on keeps its state, while switching the object off
  // resets it, whether the animator is enabled or not.
  for (bool on : {true, false}) {
    animator->SetEnabled(on);
    animator->PlayState("Open");
    animator->Advance(0.5f);
    animator->Raise("Open");
    animator->SetEnabled(!on);
    animator->SetEnabled(on);
    EXPECT_TRUE(animator->Current().Is("Open"));
    chest->SetActive(false);
    chest->SetActive(true);
    EXPECT_EQ(animator->Current().key, 0);
    animator->Advance(0);
    EXPECT_TRUE(animator->Current().Is("Closed"));  // switching the chest off has also cleared the trigger "Open"
  }
}

TEST_F(Animators, CopiedAnimatorStartsPlaying) {
  Use(Chest, {});
  LinkResolver links = LinkResolver::Default();
  links.asset = [this](const TypeInfo&, const std::string&) { return animator->Source().Held(); };
  auto chests = Template::Read(
      Json::Parse(R"({"name": "Chest", "components": [{"type": "Animator", "fields": {"controller": "Chest"}}]})"),
      "Chest.prefab", links);
  EXPECT_EQ(chests->Get<Animator>()->Clips().size(), 3u);
  auto copy = chests->Copy()->Get<Animator>();
  Frames(1);
  EXPECT_TRUE(copy->Current().Is("Closed"));
}

TEST_F(Animators, AnimationShowsLastFrameAndPlaysBackwards) {
  Use(ClipOf("Lift", R"({"loop": true, "tracks": [
    {"path": "Lid", "value": "position.y", "keys": [[0, 0, "corner"], [2, 4, "corner"]]}]})"));
  // The start is a fraction of the length, so 1 means the end at 2 seconds. A looping clip must
  // show its last key there and not wrap to the first.
  animator->PlayState("Lift", 1);
  animator->Advance(0);
  EXPECT_EQ(Height(), 4);
  animator->SetSpeed(2);
  // At speed 2 this goes back 0.5 seconds, from 2 to 1.5, where the line is at 3.
  animator->Advance(-0.25f);
  EXPECT_EQ(Height(), 3);
  animator->Advance(-1.75f);
  // 1.5 - 3.5 = -2 seconds is -1 length: time is counted in lengths and isn't wrapped below 0.
  EXPECT_FLOAT_EQ(animator->Current().time, -1);
}

TEST_F(Animators, AnimatorStepAllocatesNothing) {
  Use(ClipOf("Sway", R"({"loop": true, "tracks": [
    {"path": "Lid", "value": "position", "keys": [[0, 0, 0], [1, 4, 4], [2, 0, 0]]},
    {"value": "Lamp.warmth", "keys": [[0, 0], [2, 9]]}]})"));
  // Gets first-time work out of the way before the measured step.
  Frames(2);
  EXPECT_EQ(Allocations([this] { animator->Advance(0.3f); }), 0);
}

TEST_F(Animators, AClipPlayerPlaysSingleClips) {
  // Leaves the lid to the clip player alone.
  animator->SetEnabled(false);
  auto player = chest->Add<ClipPlayer>();
  auto rise = ClipOf("Rise", R"({"tracks": [{"path": "Lid", "value": "position.y", "keys": [[0, 1], [1, 5]]}]})");
  player->SetClips({rise, ClipOf("Glow", R"({"loop": true, "length": 1})")});
  EXPECT_FALSE(player->Playing());
  EXPECT_TRUE(player->Play());
  Frames(1, 2);
  EXPECT_EQ(Height(), 5);
  EXPECT_FALSE(player->Playing());
  EXPECT_TRUE(player->Play("Glow"));
  EXPECT_TRUE(player->Loops());
  chest->SetActive(false);
  chest->SetActive(true);
  EXPECT_EQ(player->Current(), rise);
  player->Stop();
  EXPECT_FALSE(player->Play("Melt"));
  EXPECT_TRUE(TakeLogged("Melt"));
}

TEST(Keys, KeysInterpolateSmoothlyByDefault) {
  struct Case {
    const char* keys;
    float time, value;
  };
  // Two plain keys alone follow 3t² - 2t³, so at 0.1 the value is 0.03 - 0.002 = 0.028. Two corner
  // keys make a straight line. "hold" keeps the old value up to the next key, and so do true and
  // false.
  Case cases[] = {{"[[0, 0], [1, 1]]", 0.5f, 0.5f},
                  {"[[0, 0], [1, 1]]", 0.1f, 0.028f},                                 // starts slowly
                  {"[[0, 0, \"corner\"], [1, 1], [2, 0, \"corner\"]]", 0.5f, 0.75f},  // a parabola, as of a thrown ball
                  {"[[0, 0, \"corner\"], [2, 4, \"corner\"]]", 0.5f, 1},
                  {"[[0, 3, \"hold\"], [1, 4]]", 0.99f, 3},
                  {"[[0, false], [1, true]]", 0.99f, 0},
                  {"[[0, 0], [1, 5], [2, 5], [3, 0]]", 1.5f, 5}};  // between two equal keys, the value stays the same
  for (const Case& one : cases)
    EXPECT_NEAR(ReadCurves(Json::Parse(one.keys), 0)[0].At(one.time), one.value, 1e-5f) << one.keys << one.time;
  // In order: no keys, two keys at the same time, a changing number of values, an unknown word, a
  // key without a value, and no list at all.
  for (const char* wrong : {"[]", "[[1, 0], [1, 1]]", "[[0, 1], [1, 2, 3]]", "[[0, 1, \"soft\"]]", "[[0]]", "7"})
    EXPECT_THROW(ReadCurves(Json::Parse(wrong), 0), JsonError) << wrong;
}

TEST(Keys, LoopKeysJoinSmoothly) {
  Curve sway = ReadCurves(Json::Parse("[[0, 0], [1, 1], [2, 0], [3, -1], [4, 0]]"), 4)[0];
  EXPECT_NEAR(sway.At(0.01f), -sway.At(3.99f), 1e-4f);
  // A flat first key would give just about 3 * 0.01² = 0.0003 here, so this shows that the slope
  // runs on through the joint.
  EXPECT_GT(sway.At(0.01f), 0.01f);
}

}  // namespace
