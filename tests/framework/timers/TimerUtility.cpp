#include "framework/timers/TimerUtility.h"

#include "engine/Engine.h"
#include "engine/files/text/Json.h"
#include "engine/motion/Animator.h"

namespace {

class NamedTimers : public EngineTest {
 protected:
  Callback<void()> Note(char letter) {
    return [this, letter] { fired += letter; };
  }
  std::string Frame(double seconds = 0.25) {
    fired.clear();
    Application::Frame(seconds);
    return fired;
  }
  std::string Logic(int passes) {
    fired.clear();
    while (passes-- > 0) timers->UpdateLogic(), fired += '.';
    return fired;
  }
  void SetUp() override {
    EngineTest::SetUp();
    timers = TimerUtility::Instance();
  }
  Ref<TimerUtility> timers;
  std::string fired;
};

TEST_F(NamedTimers, DuplicateTimerNameKeepsFirstTimer) {
  EXPECT_EQ(timers->AddDelay("door", 1, Note('a')), "door");
  EXPECT_FALSE(timers->IsTimerExist("door"));  // new timers are added in the next frame
  EXPECT_EQ(timers->AddDelay("door", 0.25f, Note('b')), "door");
  EXPECT_EQ(Frame(0.5), "");
  EXPECT_TRUE(timers->IsTimerExist("door"));
  timers->AddDelay("door", 0.25f, Note('c'));
  EXPECT_EQ(Frame(0.5), "a");
  EXPECT_FALSE(timers->IsTimerExist("door"));
  EXPECT_EQ(timers->AddDelay("now", 0, Note('d')), "");
  EXPECT_EQ(fired, "ad");
}

TEST_F(NamedTimers, CancelledTimerNameCanBeReusedImmediately) {
  timers->AddDelay("door", 0.25f, Note('a'));
  Frame(0);
  timers->Cancel("door");
  timers->AddDelay("door", 0.25f, Note('b'));
  EXPECT_EQ(Frame() + Frame(), "b");
  timers->AddDelay("door", 0.25f, Note('c'));
  timers->Cancel("door");
  EXPECT_EQ(Frame() + Frame(), "");
}

TEST_F(NamedTimers, CancellingEmptyNameStopsNoTimer) {
  timers->AddDelay("", 0.25f, Note('a'));
  timers->Cancel(timers->AddDelay("now", 0, nullptr));
  EXPECT_EQ(Frame(), "a");
}

TEST_F(NamedTimers, ACallbackMayCancelItsOwnTimerAndOthers) {
  timers->LuaAdd("own", 0.25f, 0, Note('a'), [&](float) { timers->Cancel("own"); }, false, false, {});
  EXPECT_EQ(Frame(), "");

  std::shared_ptr<void> held(nullptr, [&](void*) { timers->Cancel("gone"), timers->Cancel("other"); });
  timers->AddDelay("holder", 0.25f, [held = std::move(held)] {});
  timers->AddDelay("other", 0.5f, Note('b'));
  EXPECT_EQ(Frame() + Frame(), "");
}

TEST_F(NamedTimers, ATimerMayBeAddedAnewFromItsOwnCallback) {
  int rounds = 0;
  std::function<void()> again = [&] {
    EXPECT_EQ(TimerUtility::sCurrentTimerName, "round");
    if (++rounds < 3) timers->AddDelay("round", 0.25f, again);
  };
  timers->AddDelay("round", 0.25f, again);
  for (int frame = 0; frame < 8; ++frame) Frame();
  EXPECT_EQ(rounds, 3);
}

TEST_F(NamedTimers, FailingCallbackIsReportedAndOtherTimersRun) {
  auto fail = [&] {
    fired += '!';
    throw std::runtime_error("torn");
  };
  timers->AddDelay("bad", 0.25f, fail);
  timers->LuaAdd("worse", 0.25f, 2, fail, [](float) { throw std::runtime_error("frayed"); }, true, false, {});
  timers->AddDelay("good", 0.25f, Note('b'));
  EXPECT_EQ(Frame(), "!!b");
  EXPECT_EQ(Frame(), "!");
  EXPECT_EQ(Frame(), "");
  EXPECT_TRUE(TakeLogged("torn") && TakeLogged("frayed"));
}

TEST_F(NamedTimers, LoopingTimerEndsByCountOrWithOwner) {
  Ref<SceneObject> owner = SceneObject::Make("owner");
  timers->LuaAdd("three", 0.25f, 3, Note('a'), nullptr, true, false, {});
  timers->LuaAdd("endless", 0.25f, 0, Note('b'), nullptr, true, true, owner);
  std::string all;
  for (int frame = 0; frame < 4; ++frame) all += Frame();
  EXPECT_EQ(all, "abababb");
  owner->Destroy();
  EXPECT_EQ(Frame(), "");
}

TEST_F(NamedTimers, PauseDelaysTimer) {
  std::vector<float> elapsed;
  timers->LuaAdd("door", 1, 0, Note('a'), [&](float seconds) { elapsed.push_back(seconds); }, false, false, {});
  Frame();
  timers->Pause("door");
  Frame(), Frame(), Frame(), Frame();
  timers->Resume("door");
  EXPECT_EQ(Frame() + Frame(), "");
  EXPECT_EQ(Frame(), "a");
  EXPECT_EQ(elapsed, (std::vector<float>{0.25f, 0.5f, 0.75f, 1}));
}

TEST_F(NamedTimers, LogicTimersAdvanceOnlyOnLogicUpdates) {
  timers->LuaAddFrameLogic("z", 2, 0, Note('z'), nullptr, false, false, {}, false);
  timers->LuaAddFrameLogic("y", 0, 0, Note('y'), nullptr, false, false, {}, false);
  timers->LuaAddFrameLogic("x", -5, 0, Note('x'), nullptr, false, false, {}, true);
  timers->LuaAddFrameLogic("a", 2, 0, Note('a'), nullptr, false, false, {}, false);
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(Logic(4), "yx..za..");
  timers->AddDelayLogic("later", 0, Note('b'));
  timers->CancelAllLogicTimers();
  EXPECT_EQ(Logic(1), ".");
}

TEST_F(NamedTimers, CancelAllInCallbackStopsCurrentUpdate) {
  timers->AddNextFrame([&] { timers->CancelAllTimers(); });
  timers->AddNextFrame(Note('b'));
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(Frame(), "");
}

TEST_F(NamedTimers, AnimatorTimerFiresAtEndOfState) {
  Ref<SceneObject> actor = SceneObject::Make("actor");
  Ref<Animator> animator = actor->Add<Animator>();
  animator->SetSource(Controller::Read("actor", Json::Parse(R"({"states": [{"name": "Bow"}]})")));
  const char* bow = R"({"tracks": [{"value": "position.x", "keys": [[0, 0], [0.5, 1]]}]})";
  animator->ExchangeClip(StateKeyOf("Bow"), Clip::Read("Bow", Json::Parse(bow)));
  timers->LuaAddAnimatorOver("bow", animator, Note('a'), {});
  EXPECT_EQ(Frame() + Frame(), "");
  EXPECT_EQ(Frame(), "a");

  timers->LuaAddAnimatorOver("off", animator, Note('b'), {});
  actor->SetActive(false);
  EXPECT_EQ(Frame() + Frame(), "");
  EXPECT_FALSE(timers->IsTimerExist("off"));
}

}  // namespace
