/*
 * These tests build small trees of witnesses, plan what happens inside a callback, and compare the
 * recorded steps with the exact expected order. TakeSteps() empties the record, so each check
 * covers only what happened since the previous one. The destruction tests instead count the
 * callbacks after a whole life cycle, since the order differs from case to case.
 */
#include "engine/core/objects/Component.h"

#include "engine/core/WitnessTest.h"
#include "engine/core/objects/World.h"

using trial::EarlyWitness;
using trial::Quiet;
using trial::Witness;

namespace {

class ComponentTest : public WitnessTest {};

TEST_F(ComponentTest, ComponentsWakeInBatchesDuringCreation) {
  // x is not part of the batch that is waking: it gets both its wake and its on inside b's
  // callback, while b itself is still waiting for its on.
  OnStep("b wake", [] { SceneObject::Make("x")->Add<Witness>(); });
  auto a = Tree("a(b,c(d))");
  EXPECT_EQ(TakeSteps(), "a wake, b wake, x wake, x on, c wake, d wake, a on, b on, c on, d on");

  (*this)["c"]->Get<Witness>()->SetEnabled(false);
  a->SetActive(false);
  a->SetActive(true);
  // c is disabled, so it gets no second off when the tree becomes inactive and no on when it
  // returns.
  EXPECT_EQ(TakeSteps(), "c off, a off, b off, d off, a on, b on, d on");
}

TEST_F(ComponentTest, WakeStepsCanChangeTheirOwnBatch) {
  // `steps` is what the call of Tree() must record, and `nextFrame` lists the end callbacks that
  // come with the next frame. It is empty for DestroyNow() because b is gone before it could wake,
  // and without a wake there is no end.
  struct {
    const char* step;
    std::function<void()> plan;
    const char *steps, *nextFrame;
  } cases[] = {
      {"a wake", [&] { (*this)["b"]->SetActive(false); }, "a wake, c wake, a on, c on", ""},
      {"b wake", [&] { (*this)["b"]->Get<Witness>()->SetEnabled(false); }, "a wake, b wake, c wake, a on, c on", ""},
      {"b wake", [&] { (*this)["b"]->SetActive(false), (*this)["b"]->SetActive(true); },
       "a wake, b wake, c wake, a on, b on, c on", ""},
      {"b wake", [&] { (*this)["b"]->Destroy(); }, "a wake, b wake, c wake, a on, c on", "b end"},
      {"a wake", [&] { (*this)["a"]->Destroy(); }, "a wake, b wake, c wake", "a end, b end, c end"},
      {"a wake", [&] { (*this)["b"]->DestroyNow(); }, "a wake, c wake, a on, c on", ""},
      {"a on", [&] { (*this)["b"]->SetActive(false); }, "a wake, b wake, c wake, a on, c on", ""},
  };
  for (auto& [step, plan, steps, nextFrame] : cases) {
    // Reset() also removes the plan of the previous case, which would otherwise run again, as all
    // cases use the same names.
    Witness::Reset();
    OnStep(step, plan);
    auto a = Tree("a(b,c)");
    EXPECT_EQ(TakeSteps(), steps) << step;
    Frames();
    EXPECT_EQ(TakeSteps("end"), nextFrame) << step;
    if (a) a->DestroyNow();
  }
}

TEST_F(ComponentTest, StepsRunByClassThenCreationOrder) {
  OnStep("a first", [] { SceneObject::Make("n")->Add<Witness>(); });
  OnStep("a frame", [] { SceneObject::Make("m")->Add<Witness>(), Witness::Plans.Clear(); });
  Tree("a(b)");
  SceneObject::Make("e")->Add<EarlyWitness>();
  TakeSteps();
  Frames(1, 0.02);
  // n is created during the first steps and still joins them at the end, whereas m is created
  // during the frame steps and must wait for the next frame.
  EXPECT_EQ(TakeSteps(),
            "e first, a first, n wake, n on, b first, n first, e fixed, a fixed, b fixed, n fixed, "
            "e frame, a frame, m wake, m on, b frame, n frame, e late, a late, b late, n late, "
            "e gui, a gui, b gui, n gui");

  (*this)["a"]->Get<Witness>()->SetEnabled(false);
  Frames();
  EXPECT_EQ(TakeSteps("first frame"), "m first, e frame, b frame, n frame, m frame");
  (*this)["a"]->Get<Witness>()->SetEnabled(true);
  Frames();
  EXPECT_EQ(TakeSteps("first frame"), "e frame, a frame, b frame, n frame, m frame");
}

/// In any of its callbacks, an object may destroy any other object. Each component that received OnWake() must then
/// receive its end callback exactly once, and no freed memory may be used.
class DestructionTest : public ComponentTest {
 protected:
  static constexpr std::string_view Names = "abcd";

  void Destroy(char victim, bool now) {
    auto object = (*this)[std::string(1, victim)];
    if (!object) return;
    now ? object->DestroyNow() : object->Destroy();
    // The reference must be empty at once, even if Destroy() leaves the object itself until the
    // next frame.
    EXPECT_FALSE(object);
  }
  /// Takes the tree a(b(c),d) through all steps, from waking to destruction. Then checks that every "wake" had its
  /// "end", and every "on" its "off".
  void RunLifecycle() {
    auto root = Tree("a(b(c),d)");
    Frames(1, 0.02);
    // The planned step may have destroyed the root, so it is checked before each use.
    if (root) root->CallOnComponentsInTree("OnSpawned");
    if (root) root->SetActive(false);
    if (root) root->SetActive(true);
    Frames();
    if (root) root->Destroy();
    Frames(2);
    for (char name : Names) {
      auto count = [name](const char* step) {
        return std::count(Witness::Noted.begin(), Witness::Noted.end(), std::string(1, name) + " " + step);
      };
      EXPECT_LE(count("end"), 1) << name;
      // An object that was destroyed before it woke passes with zero of both.
      EXPECT_EQ(count("wake"), count("end")) << name;
      EXPECT_EQ(count("on"), count("off")) << name;
      EXPECT_FALSE((*this)[std::string(1, name)]) << name;
    }
  }
};

TEST_F(DestructionTest, AnyStepMayDestroyAnything) {
  // This gives 10 steps, 4 actors, 4 victims and 2 ways to destroy, so 320 life cycles.
  for (const char* step : {"wake", "on", "first", "fixed", "frame", "late", "gui", "spawned", "off", "end"})
    for (char actor : Names)
      for (char victim : Names)
        for (bool now : {false, true}) {
          std::string plan = std::string(1, actor) + " " + step;
          SCOPED_TRACE(plan + (now ? " ends " : " destroys ") + victim);
          Witness::Reset();
          OnStep(plan, [&] { Destroy(victim, now); });
          RunLifecycle();
        }
}

TEST_F(DestructionTest, ObjectsCanDestroyOthersWhileBeingDestroyed) {
  for (char first : Names)
    for (char second : Names)
      for (const char* step : {" off", " end"})
        for (int ways = 0; ways < 4; ++ways) {
          // The value 1 in `ways` makes the first destruction immediate and the value 2 the
          // second: with 2 alone, `first` waits for the next frame but takes `second` along at
          // once.
          SCOPED_TRACE(std::string(1, first) + step + " takes " + second + " along, " + std::to_string(ways));
          Witness::Reset();
          OnStep("d frame", [&] { Destroy(first, ways & 1); });
          OnStep(std::string(1, first) + step, [&] {
            SceneObject::Make("x", (*this)[std::string(1, second)])->Destroy();
            Destroy(second, ways & 2);
          });
          RunLifecycle();
        }
}

TEST_F(ComponentTest, DestroyedTreeStartsNoNewSteps) {
  auto a = Tree("a(b(c),d)");
  auto other = SceneObject::Make("other");
  Frames();
  TakeSteps();
  auto b = (*this)["b"], c = (*this)["c"], d = (*this)["d"];
  a->Destroy();
  EXPECT_TRUE(!a && b) << "a child was destroyed before the next frame";
  b->Add<Witness>();
  // c leaves the tree before the frame that ends it, and so survives.
  c->SetParent(other, Keep::Local);
  World::FrameSteps();
  EXPECT_EQ(TakeSteps(), "") << "the moved component was called twice in a frame";
  Frames();
  EXPECT_EQ(TakeSteps("wake on off end frame"), "a off, b off, d off, a end, b end, d end, c frame");
  EXPECT_TRUE(c && !b && !d);
}

TEST_F(ComponentTest, RoutinesStopWhenObjectIsInactiveNotWhenDisabled) {
  struct Waits {
    static Routine Frames(int* count) {
      for (;; ++*count) co_await NextFrame();
    }
  };
  auto a = Tree("a");
  auto witness = a->Get<Witness>();
  int steps = 0;
  // The count grows each time the routine resumes, so two frames give 2 even though the witness is
  // disabled.
  Running routine = witness->StartRoutine(Waits::Frames(&steps));
  witness->SetEnabled(false);
  Frames(2);
  EXPECT_EQ(steps, 2);
  a->SetActive(false);
  EXPECT_TRUE(routine.Done());
  EXPECT_TRUE(witness->StartRoutine(Waits::Frames(&steps)).Done());
  EXPECT_TRUE(TakeLogged("not active"));
  a->SetActive(true);
  routine = witness->StartRoutine(Waits::Frames(&steps));
  a->Destroy();
  Frames();
  EXPECT_EQ(steps, 2);
  EXPECT_TRUE(routine.Done());
}

TEST_F(ComponentTest, ApplicationEventsReachAllAwakeComponents) {
  auto a = Tree("a(b,c)");
  a->Child("b")->SetActive(false);
  a->Child("c")->Get<Witness>()->SetEnabled(false);
  auto asleep = SceneObject::Make("z");
  asleep->SetActive(false);
  // The witness of z is added to an inactive object, so it does not wake and hears none of the
  // events.
  asleep->Add<Witness>();
  TakeSteps();
  Application::Pause(true);
  Application::Pause(false);
  Application::Focus(false);
  EXPECT_EQ(TakeSteps(), "a pause, b pause, c pause, a return, b return, c return, a blur, b blur, c blur");
  Application::Quit();
  Frames();
  // b and c were off already, so only a gets an off before the ends.
  EXPECT_EQ(TakeSteps("quit off end"), "a quit, b quit, c quit, a off, a end, b end, c end");
}

TEST_F(ComponentTest, AnErrorEndsItsOwnStepOnly) {
  // Note() records the step before the plan throws, so "a frame" is still in the list.
  OnStep("a frame", [] { throw std::runtime_error("a is tired"); });
  Tree("a(b)");
  Frames();
  EXPECT_EQ(TakeSteps("frame late"), "a frame, b frame, a late, b late");
  EXPECT_TRUE(TakeLogged("Witness.OnFrame"));
}

TEST_F(ComponentTest, AFrameAllocatesNothing) {
  auto root = SceneObject::Make("root");
  for (int i = 0; i < 100; ++i) SceneObject::Make("idle", root)->Add<Quiet>();
  auto ticker = root->Add<trial::Ticker>();
  // The first three frames may allocate, the next ten may not, and 3 + 10 gives the 13 counted
  // below.
  Frames(3);
  EXPECT_EQ(Allocations([&] { Frames(10); }), 0);
  EXPECT_EQ(ticker->Frames, 13);
}

}  // namespace
