/*
 * Checks what happens when scripts make mistakes. An invalid call from a script raises a
 * ScriptError, whereas a failing override of a C++ function is logged and the caller normally gets
 * the original's result. The tests install a faulty override, call the C++ function, and compare
 * the result, the side effects and the log. They remove their overrides at the end, because these
 * stay in force until Override is called with nil. The later tests do the same with routines,
 * where the failure can come several frames after the call.
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

class ScriptSlips : public EngineTest {};

TEST_F(ScriptSlips, InvalidCallsThrowWithTrace) {
  // Each pair has a faulty chunk and a part of the message that it must cause. A missing argument
  // is reported in the same way as nil.
  const std::pair<const char*, const char*> Slips[] = {
      {"SceneObject('Label')", "attempt to call"},
      {"Shed.HeightOf(nil)", "is a Garden.Plant, not a nil"},
      {"Shed.HeightOf()", "is a Garden.Plant, not a nil"},
      {"Shed.HeightOf(Garden.Seed())", "not a Garden.Seed"},
      {"Shed.WeightOf(nil)", "no longer exists"},
      {"TimerUtility.Instance:Add(nil, false)", "no longer exists"},
      {"Shed.AddRegular(Garden.Plant())", "not a Garden.Plant"},
      {"local gate = Shed.Gate gate.x = 5", "is a constant"},
      {"Shed.Gate:Step()", "is a constant"},
      {"Shed.Sizes[1] = 5", "is a constant"},
      {"Garden.Plant().Place = { z = 1 }", "Garden.Spot has no field z"},
      {"Garden.Plant().Place = { 1, 2 }", "go by their names"},
      {"Shed.Apply(function() return 'text' end, 1)", "must give a int, not a string"},
      {"return Vector2(1, 2) + Vector3(1, 2, 3)", "there is no Vector2 + Vector3"},
      {"return 1 / Vector2(1, 2)", "there is no number / Vector2"}};
  for (auto [slip, told] : Slips) {
    try {
      RunScript(std::string("local Shed = Garden.Shed ") + slip, "slip");
      // This line is reached only if the chunk has not thrown.
      ADD_FAILURE() << slip;
    } catch (const ScriptError& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(told)) << slip;
      EXPECT_FALSE(error.Trace().empty()) << slip;
    }
  }
}

TEST_F(ScriptSlips, ReadingUnknownMemberWarnsOnly) {
  Log::Switch(false);
  // The member names are misspelt on purpose. Reading them gives nil, so the assertions hold, and
  // the mistake shows up only as a warning.
  RunScript("for _ = 1, 2 do assert(Garden.Rose().Hieght == nil and Garden.Shed.Sizse == nil) end", "slip");
  Log::Switch(true);
  EXPECT_TRUE(TakeLogged("Garden.Rose has no member Hieght"));
  EXPECT_TRUE(TakeLogged("Garden.Shed has no member Sizse"));
}

TEST_F(ScriptSlips, ExtraArgumentsAreLogged) {
  // The extra arguments are dropped and the call still succeeds.
  RunScript("assert(Garden.Shed.NameOf(nil, 1, 2) == 'none')", "slip");
  EXPECT_TRUE(TakeLogged("Shed.NameOf takes 1 arguments, not 3"));
}

/// If an override fails, its error is logged once, and the caller gets the result of the original function.
TEST_F(ScriptSlips, FailedOverrideReturnsOriginalResult) {
  Plant oak;
  Shed::Favourite = &oak;
  // Each entry has the function to replace, the faulty override and a part of the expected
  // message. A name may include parameter types to select one overload, as for the constructor of
  // Plant.
  const std::tuple<const char*, const char*, const char*> Slips[] = {
      {"Shed.Tallest", "function() end", "Garden.Shed.Tallest in slip:1 must give a Garden.Plant or nil, not nothing"},
      {"Shed.Oldest", "function() return nil end", "must give a Garden.Plant, not a nil"},
      {"Shed.Pair", "function() end", "Garden.Shed.Pair in slip:1 must give"},
      {"Shed.Give", "function() end", "must give a Garden.Plant or nil, not nothing"},
      {"Shed.Rows", "function() return original() + 1 end", "arithmetic"},
      {"Plant.Height", "function(plant) return plant.Hieght.x end", "attempt to index a nil"},
      {"Plant.IncrementCount", "function() local count = original() end",
       "Garden.Plant.IncrementCount in slip:1 returns nothing"},
      {"Plant.IsCalled", "function(plant, name) if original(plant, name) and plant.Height > 9 then return true end end",
       "add a \"return\""},
      {"Plant.Plant(std::string)", "function(plant, name) plant.Naem(name) end", "attempt to call a nil"},
      {"Plant.SetHeight", "function(plant, height) original(plant, height) height.x = 1 end", "attempt to index"}};
  // In the chunk, "local original" and "original = Override(...)" are two statements. The variable
  // exists before the function is created, so the function can call the original through it.
  for (auto [operation, function, told] : Slips)
    RunScript(fmt::format("local original original = Override('Garden.{}', {})", operation, function), "slip");
  const int planted = Plant::Count;
  // The second round shows that the callers still get the original's results once the errors have
  // been logged.
  for (int time = 0; time < 2; ++time) {
    EXPECT_EQ(Shed::Tallest(), &oak);
    EXPECT_EQ(&*Shed::Oldest(), &oak);
    EXPECT_EQ(Shed::Pair()[1], &oak);
    EXPECT_EQ(Shed::Give()->Kind(), "rose");
    // The addresses are compared, because the caller must get the original list and not an equal
    // copy.
    EXPECT_EQ(&Shed::Rows(), &Shed::Planted);
    EXPECT_EQ(oak.Height(), 3);
    // This override calls the original and then forgets to return its result. That result is used
    // without a second call, so the count rises by one each round: planted + 1, then planted + 2.
    EXPECT_EQ(Plant::IncrementCount(), planted + time + 1) << "the original did not run exactly once";
    EXPECT_EQ(Plant("Ann").Name, "Ann");
    EXPECT_TRUE(oak.IsCalled(""));
  }
  // The override has passed 4 to the original before it fails, and that effect remains.
  oak.SetHeight(4);
  EXPECT_EQ(oak.Height(), 4);
  for (auto [operation, function, told] : Slips) {
    EXPECT_TRUE(TakeLogged(told)) << operation;
    // TakeLogged removes the entry it finds, so a second hit would mean that the error was logged
    // in both rounds.
    EXPECT_FALSE(TakeLogged(told)) << operation;
    RunScript(fmt::format("Override('Garden.{}', nil)", operation), "tidy");
  }
  Shed::Favourite = nullptr;
}

/// A script overrides a C++ function and fails. Usually the caller must get the result of the original function. But if
/// the script has already called the original with other arguments, the caller must get the error, because a second
/// call could repeat the original's effects.
TEST_F(ScriptSlips, FailedOverrideNeverRepeatsOriginalCall) {
  // The member done lists the values that the original passed to the callback, and answer is what
  // the caller gets, or nothing if the error must reach it. The callback doubles its value, so 5
  // gives 10. In the case {5, 1} the first call had the caller's arguments, so its 10 is used
  // although another call followed. With math.abs the callback is never reached, but the original
  // has run with a foreign argument, so the error is passed on.
  struct {
    const char* script;
    std::vector<int> done;
    std::optional<int> answer;
  } const cases[] = {{"slip() return original(f, value)", {5}, 10},
                     {"original(f, value) slip()", {5}, 10},
                     {"original(f, 1) original(f, value) slip()", {1, 5}, 10},
                     {"original(f, value) original(f, 1) slip()", {5, 1}, 10},
                     {"original(f, value)", {5}, 10},
                     {"original(f, 1) slip()", {1}, std::nullopt},
                     {"original(math.abs, value) slip()", {}, std::nullopt},
                     {"original(f, value + 1)", {6}, std::nullopt}};
  for (const auto& [script, done, answer] : cases) {
    RunScript(fmt::format("local original original = Override('Garden.Shed.Apply', function(f, value) {} end)", script),
              "slip");
    std::vector<int> values;
    // The callback records each value it gets, so a repeated call of the original would show up as
    // an extra entry.
    const auto apply = [&values] {
      return Shed::Apply([&values](int value) { return values.push_back(value), value * 2; }, 5);
    };
    if (answer)
      EXPECT_EQ(apply(), answer) << script;
    else
      EXPECT_THROW(apply(), ScriptError) << script;
    EXPECT_EQ(values, done) << script;
    // Faulty overrides may run only a limited number of times in one frame. A frame passes here so
    // that the cases do not add up towards that limit.
    Frames();
  }
  EXPECT_TRUE(TakeLogged("attempt to call a nil") && TakeLogged("add a \"return\""));
  RunScript("Override('Garden.Shed.Apply', nil)", "tidy");
}

TEST_F(ScriptSlips, OverrideReturningMovedElementReadsNoFreedMemory) {
  // In the first two cases a later call with a larger index can move the elements after the script
  // has received its place. The caller's write must then land in valid memory outside the list, so
  // Places[0] stays 0. In the third case the wanted element is fetched last, so the write reaches
  // it and gives 5. The test for at == 0 keeps the nested PlaceAt(300), which runs the same
  // override, from calling itself again.
  const std::pair<const char*, int> cases[] = {
      {"local place = original(at) original(at + 100) return place", 0},
      {"local place = original(at) if at == 0 then Garden.Shed.PlaceAt(300) end return place", 0},
      {"original(at + 600) return original(at)", 5}};
  for (auto [script, kept] : cases) {
    RunScript(fmt::format("local original original = Override('Garden.Shed.PlaceAt', function(at) {} end)", script),
              "slip");
    Shed::PlaceAt(0).x = 5;
    EXPECT_EQ(Shed::Places[0].x, kept) << script;
  }
  RunScript("Override('Garden.Shed.PlaceAt', nil)", "tidy");
}

/// A script that overrides a C++ function destroys an object and then passes it to the original. The original must get
/// this object and not null. The object's memory stays valid until the next frame.
TEST_F(ScriptSlips, ObjectDestroyedByOverrideStillReachesOriginal) {
  Plant oak;
  oak.OnWater = [&oak](int) {
    oak.MarkDestroyed();
    return 0;
  };
  // The local inside the loop gives each override its own original. Only the one for HeightOf
  // destroys the plant, by calling OnWater before it passes the plant on.
  RunScript(R"(
    for _, name in ipairs({'HeightOf', 'HeightOfFirst', 'Tallest'}) do
      local original
      original = Override('Garden.Shed.' .. name, function(it)
        if name == 'HeightOf' and it.OnWater then it.OnWater(1) end
        return original(it)
      end)
    end)",
            "slip");
  EXPECT_EQ(Shed::HeightOf(&oak), 3);
  EXPECT_TRUE(TakeLogged("a Garden.Plant that no longer exists was used"));
  // The oak is still marked as destroyed from the first call, so these two functions handle it
  // inside a list and as a return value.
  Shed::Favourite = &oak;
  EXPECT_EQ(Shed::HeightOfFirst({&oak}), 3);
  EXPECT_EQ(Shed::Tallest(), &oak);
  Shed::Favourite = nullptr;
  RunScript(
      "for _, name in ipairs({'HeightOf', 'HeightOfFirst', 'Tallest'}) do Override('Garden.Shed.' .. name, nil) end",
      "tidy");
}

TEST_F(ScriptSlips, RepeatedOverrideErrorIsLoggedOnce) {
  // The text differs with each call, so comparing messages would not be enough to keep the later
  // ones out of the log.
  RunScript("Override('Garden.Plant.IncrementCount', function() times = (times or 0) + 1 error('leaf ' .. times) end)",
            "slip");
  for (int time = 0; time < 100; ++time) Plant::IncrementCount();
  EXPECT_TRUE(TakeLogged("leaf 1"));
  EXPECT_FALSE(TakeLogged("leaf 2"));
  EXPECT_LE(RunScript("return times", "slip").Get<int>(), 20) << "a faulty override was called too often in one frame";
  Frames();
  // One more call must bring the number above 20. Together with the previous check this means that
  // the override ran exactly 20 times in the first frame and is allowed to run again in the next.
  Plant::IncrementCount();
  EXPECT_GT(RunScript("return times", "slip").Get<int>(), 20);
  RunScript("Override('Garden.Plant.IncrementCount', nil) times = nil", "tidy");
}

/// A script overrides plant.Height, and reads plant.Height in its own function. This calls the same function again,
/// without end. The game must stop this, log an error, and return the result of the original.
TEST_F(ScriptSlips, RecursiveOverrideIsStopped) {
  // The override reads the height twice. If only the depth were limited, the number of calls would
  // still double with every level, so the whole chain has to end at the first failure.
  RunScript("Override('Garden.Plant.Height', function(plant) return plant.Height + plant.Height end)", "slip");
  EXPECT_EQ(Plant().Height(), 3);
  EXPECT_TRUE(TakeLogged("Garden.Plant.Height in slip:1 calls itself endlessly"));
  RunScript("Override('Garden.Plant.Height', nil)", "tidy");
}

TEST_F(ScriptSlips, FailedOverrideIgnoresOriginalResultOfOtherObject) {
  RunScript(
      "local original original = Override('Garden.Plant.Describe', function(plant) "
      "original(Garden.Plant('Bo')) return plant.Hieght.x end)",
      "slip");
  // The original has already run, but for Bo. That result must not be given to the caller that
  // asked about Ann.
  EXPECT_EQ(Plant("Ann").Describe(), "Ann the plant");
  EXPECT_TRUE(TakeLogged("attempt to index a nil"));
  RunScript("Override('Garden.Plant.Describe', nil)", "tidy");
}

TEST_F(ScriptSlips, InvalidOverrideNameDoesNotPreventOthers) {
  RunScript(R"(
    for _, name in ipairs({ 'Garden.Plant.Missing', 'Garden.Nothing.Over', 'Over', 'Garden.Plant.Over(bool)', 'Clock.Frame' }) do
      assert(Override(name, print) == nil)
    end
    Override('Garden.Plant.IncrementCount', Garden.Shed.Seven))",
            "slip");
  EXPECT_EQ(Plant::IncrementCount(), 7);
  EXPECT_TRUE(TakeLogged("slip:3: Garden.Plant.Missing cannot be replaced"));
  EXPECT_TRUE(TakeLogged("slip:3: there is no class Garden.Nothing"));
  RunScript("Override('Garden.Plant.IncrementCount', nil)", "tidy");
}

class ScriptWaits : public EngineTest {
 protected:
  // Returns how many frames of 0.1 seconds the chunk needs to finish. A chunk that never ends
  // gives 100 instead of blocking the test.
  int FramesOf(const char* chunk) {
    Running running = Application::Routines().Start(RunScriptAsRoutine(chunk, "wait"));
    int frames = 0;
    for (; !running.Done() && frames < 100; ++frames) Frames(1, 0.1);
    return frames;
  }
};

TEST_F(ScriptWaits, ScriptWaitsLastTheirFullDuration) {
  // 0.5 seconds make five frames of 0.1 seconds.
  EXPECT_EQ(FramesOf("coroutine.yield(Seconds(0.5))"), 5);
  EXPECT_EQ(FramesOf("coroutine.yield(TesselWaitForSeconds(0.3))"), 3);
  EXPECT_EQ(FramesOf("local task = Garden.Shed.Harvest() coroutine.yield(task) assert(task:Get() == 7)"), 1);
  // The move takes 0.4 seconds and the pause 0.2, which makes six frames. The tolerance allows six
  // to eight, because a sequence may need a further frame to start or to finish.
  EXPECT_NEAR(FramesOf(R"(
    local box, called = SceneObject.Make('Box')
    local move = tweens.MoveTo(box, Vector3(4, 0, 0), 0.4):Eased(EaseKind.Linear)
    coroutine.yield(Sequence():WhenComplete(function() called = true end):Append(move):Pause(0.2))
    assert(called and box:GetTransform():Position() == Vector3(4, 0, 0)))"),
              7, 1);
}

TEST_F(ScriptWaits, FailedRoutineOverrideRunsOriginalRoutine) {
  // The height starts at 3 and the caller asks for two steps, so a complete run of the original
  // gives 5. If the script has already waited for the original and then fails, the original must
  // not run again: 5 and not 7, or 6 after steps + 1. Calling plant:Grow enters the override again
  // until it is stopped. The last override neither fails nor calls the original, so the height
  // stays 3.
  const std::pair<const char*, int> Slips[] = {{"coroutine.yield() local x = nil + 1", 5},
                                               {"original(plant, steps)", 5},
                                               {"coroutine.yield(original(plant, steps)) local x = nil + 1", 5},
                                               {"coroutine.yield(original(plant, steps + 1)) local x = nil + 1", 6},
                                               {"coroutine.yield(plant:Grow(steps))", 5},
                                               {"coroutine.yield()", 3}};
  for (auto [slip, height] : Slips) {
    RunScript(
        fmt::format("local original original = Override('Garden.Plant.Grow', function(plant, steps) {} end)", slip),
        "slip");
    Plant plant;
    bool hasEnded = false;
    // The plant and the flag are parameters and not captures. The lambda is a temporary that is
    // gone after this statement, while the routine lives on and would lose its captures.
    Running running = Application::Routines().Start([](Plant& plant, bool& hasEnded) -> Routine {
      co_await plant.Grow(2);
      hasEnded = true;
    }(plant, hasEnded));
    Frames(5);
    EXPECT_TRUE(running.Done());
    EXPECT_EQ(plant.Height(), height) << slip;
    // The routine that waits for Grow must continue in every case, whether the override failed or
    // not.
    EXPECT_TRUE(hasEnded) << slip;
  }
  EXPECT_TRUE(TakeLogged("arithmetic"));
  EXPECT_TRUE(TakeLogged("was called too often in one frame"));
  RunScript("Override('Garden.Plant.Grow', nil)", "tidy");
}

TEST_F(ScriptWaits, EmptyRoutineOverrideInLoopDoesNotHangFrame) {
  RunScript("Override('Garden.Plant.Grow', function() end)", "slip");
  Plant plant;
  // The override ends at once without waiting, so this loop would never leave the frame and the
  // height would never change.
  Running running = Application::Routines().Start([](Plant& plant) -> Routine {
    while (plant.Height() < 6) co_await plant.Grow(1);
  }(plant));
  Frames(10);
  // The loop can only end if the original has taken over and raised the height from 3 to 6.
  EXPECT_TRUE(running.Done());
  EXPECT_TRUE(TakeLogged("was called too often in one frame"));
  RunScript("Override('Garden.Plant.Grow', nil)", "tidy");
}

TEST_F(ScriptWaits, ScriptListenerCanDestroyItsObject) {
  // The listener destroys the object and removes itself while the event is still calling it. The
  // object must read as null at once, yet Farewell must still be able to read its name and the
  // gnome's hat.
  RunScript(R"(
    local object = SceneObject.Make('Lawn')
    local gnome = object:Add(Garden.Gnome)
    gnome.Hat = 'red'
    gnome.Farewell = function() Log.Info(object:Name() .. ' ' .. gnome.Hat) end
    Garden.Shed.Rang:Add(function(times) object:Destroy() Garden.Shed.Rang:RemoveAddedListeners() assert(IsNull(object)) end))",
            "listen");
  Shed::Rang.Raise(1);
  Frames();
  EXPECT_TRUE(TakeLogged("Lawn red"));
  // Rang is static, so a listener left behind would also be called in later tests.
  EXPECT_TRUE(Shed::Rang.Empty());
}

}  // namespace
