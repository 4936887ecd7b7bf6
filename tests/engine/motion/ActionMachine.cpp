/*
 * Tests how ActionMachine runs the actions of a state side by side and moves between states, on
 * events or once the actions have finished. Probes from Make() write their calls into the
 * fixture's trace, and After() runs frames and takes that trace for comparison. Setting States
 * enters nothing by itself; the next frame does that, so the expected strings also tell in which
 * frame a change happens.
 */
#include "engine/motion/machines/ActionMachine.h"

#include "engine/Engine.h"

namespace {

/// Records its calls: "+a" for Enter, "a" for Step and "-a" for Exit, where "a" is its name.
struct Probe : Action {
  void Enter() override {
    *trace += "+" + name;
    // Kept before onEnter runs, so that finishers[i] belongs to entry i even if onEnter throws.
    // While such a callback is held, the machine goes on waiting for the action.
    finishers.push_back(Finisher());
    if (onEnter) onEnter();
    if (steps == 0) Finish();
  }
  void Step() override {
    if (steps < 0) return;
    *trace += name;
    // The countdown isn't restored: a probe entered again after it finishes in Enter.
    if (--steps == 0) Finish();
  }
  void Exit() override { *trace += "-" + name; }

  std::string name, *trace;
  int steps;  // steps until it finishes; 0: finishes in Enter; below 0: never finishes by itself
  std::function<void()> onEnter;
  std::vector<Callback<void()>> finishers;
};

struct ActionMachineTest : EngineTest {
  void SetUp() override {
    EngineTest::SetUp();
    machine = SceneObject::Make("Stage")->Add<ActionMachine>();
  }
  std::shared_ptr<Probe> Make(const std::string& name, int steps = 0, std::function<void()> onEnter = {}) {
    auto probe = std::make_shared<Probe>();
    probe->name = name, probe->trace = &trace, probe->steps = steps, probe->onEnter = onEnter;
    return probe;
  }
  std::string After(int frames) {
    Frames(frames);
    return std::exchange(trace, "");
  }

  Ref<ActionMachine> machine;
  std::string trace;
};

TEST_F(ActionMachineTest, StateWaitsForAllItsActions) {
  // "c" finishes in Enter and "a" in its first step, so neither is stepped after that. "b" needs
  // two steps, and then all three are exited in their listed order.
  machine->States = {{"one", {Make("a", 1), Make("b", 2), Make("c")}, {{"finished", "two"}}},
                     {"two", {Make("d", -1)}, {}}};
  EXPECT_EQ(After(0), "");
  EXPECT_EQ(After(1), "+a+b+c");
  EXPECT_EQ(After(1), "ab");
  EXPECT_EQ(After(1), "b-a-b-c+d");
  EXPECT_EQ(Allocations([&] { Frames(10); }), 0);
  machine->Object()->Destroy();
  EXPECT_EQ(After(1), "-d");
}

TEST_F(ActionMachineTest, OldFinishCallbackDoesNotEndReenteredState) {
  auto waiter = Make("a", -1);
  machine->States = {{"one", {waiter}, {{"finished", "two"}, {"again", "one"}}}, {"two", {Make("b")}, {}}};
  Frames();
  machine->SendEvent("again");
  // The callback from the first entry must not count for the second one.
  waiter->finishers[0]();
  EXPECT_EQ(After(2), "+a-a+a");
  waiter->finishers[1]();
  machine->SendEvent("unknown");
  EXPECT_EQ(After(0), "");
  EXPECT_EQ(After(1), "-a+b");
}

TEST_F(ActionMachineTest, ActionWithoutRemainingFinishCallbackEnds) {
  auto waiter = Make("a", -1);
  machine->States = {{"one", {waiter}, {{"finished", "two"}}}, {"two", {Make("b")}, {}}};
  Frames();
  Callback<void()> kept = waiter->finishers[0];
  waiter->finishers.clear();
  EXPECT_EQ(After(2), "+a");
  // Dropping the last copy counts as finishing.
  kept = {};
  EXPECT_EQ(After(1), "-a+b");
}

TEST_F(ActionMachineTest, ActionCanStopOrDestroyItsMachine) {
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { machine->Stop(); }, "+a!-a"},
      {[&] { machine->Object()->SetActive(false); }, "+a!-a"},
      {[&] { machine->Object()->Destroy(); }, "+a!-a"},
      {[&] { machine->Object()->DestroyNow(); }, "+a!-a"},
      {[&] { machine->SendEvent("go"); }, "+a!-a+c"},
      {[&] { machine->Stop(), machine->SendEvent("go"); }, "+a!-a"},
  };
  for (const auto& [deed, expected] : cases) {
    machine = SceneObject::Make("Stage")->Add<ActionMachine>();
    // The deed runs inside Enter, and its effect must wait until Enter returns: "!" comes before
    // "-a". After that, "b" is neither entered nor exited.
    auto doer = Make("a", 0, [&] { deed(), trace += "!"; });
    machine->States = {{"one", {doer, Make("b")}, {{"finished", "two"}, {"go", "two"}}}, {"two", {Make("c")}, {}}};
    EXPECT_EQ(After(3), expected);
    if (machine) machine->Stop();
    trace.clear();
  }
}

TEST_F(ActionMachineTest, ReenabledMachineRestartsOrContinues) {
  machine->States = {{"one", {Make("a")}, {{"finished", "two"}}}, {"two", {Make("b", -1)}, {}}};
  After(1);
  auto blink = [&] { machine->Object()->SetActive(false), machine->Object()->SetActive(true); };
  blink();
  EXPECT_EQ(After(1), "-b+a-a+b");
  // Without a restart, the machine neither exits "b" nor enters it again.
  machine->RestartOnEnable = false;
  blink();
  EXPECT_EQ(After(2), "");
  machine->Stop();
}

TEST_F(ActionMachineTest, ErrorsAndEndlessStateLoopsAreStopped) {
  // "a" never finishes by itself, so reaching "two" shows that the exception has ended it. "two"
  // has no actions and leads to itself, so following it without a limit would never end the frame.
  machine->States = {{"one", {Make("a", -1, [] { throw std::runtime_error("broken"); })}, {{"finished", "two"}}},
                     {"two", {}, {{"finished", "two"}}}};
  EXPECT_EQ(After(2), "+a-a");
  EXPECT_TRUE(TakeLogged("broken"));
  EXPECT_TRUE(TakeLogged("runs in a circle"));
}

}  // namespace
