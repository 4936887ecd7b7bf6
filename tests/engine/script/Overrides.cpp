/*
 * Checks that scripts can replace C++ functions and that C++ callers then get what the script
 * returns. The tests install overrides through the script function replace, call the C++ function
 * directly, and compare results, arguments and object identity. Much of this concerns values that
 * cross the border twice, from the C++ caller into the script and on to the original: references,
 * owned pointers and routines must arrive as the caller passed them. Overrides and the static
 * members of Shed outlive a single call, so the tests put them back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/time/Running.h"
#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

/// Runs scripts that override C++ functions with replace(name, f). The overrides end with the test.
class ScriptOverrides : public testing::Test {
 protected:
  // The chunks of a test share this table, so names and replace, which SetUp defines, are visible
  // to the later ones.
  ScriptTable globals = ScriptTable::New(true);
  void SetUp() override {
    RunScript("names = {} function replace(name, f) names[#names + 1] = name return Override(name, f) end", "set up",
              globals);
  }
  // A name can be in the list twice, or its override can already be gone, so Override with nil
  // must also accept a function that is not replaced at the moment.
  void TearDown() override {
    RunScript("for _, name in ipairs(names) do Override(name, nil) end", "tear down", globals);
  }
  void Run(std::string_view chunk) { RunScript(chunk, "override", globals); }
};

TEST_F(ScriptOverrides, OverrideCanCallOriginalFunction) {
  Rose rose;
  rose.Name = "Ann";
  // The local is declared before the assignment so that the function captures it. In a single
  // "local old = replace(...)" the old inside the function would be a global. For the rose the
  // parts are 'dear ', 'Ann the rose' and 12.
  Run("local old; old = replace('Garden.Plant.Describe', function(self) return 'dear ' .. old(self) .. "
      "(self:Kind() == 'rose' and self.Thorns or '') "
      "end)");
  EXPECT_EQ(rose.Describe(), "dear Ann the rose12");
  // Replacing Plant.Kind changes what Describe says about a Plant, but a Rose still answers with
  // its own Kind.
  Run("replace('Garden.Plant.Kind', function(self) return 'weed' end)");
  EXPECT_EQ(Plant("Bo").Describe(), "dear Bo the weed");
  EXPECT_EQ(rose.Kind(), "rose");
  Run("Override('Garden.Plant.Describe', nil)");
  EXPECT_EQ(rose.Describe(), "Ann the rose");
}

TEST_F(ScriptOverrides, OverridesAreRemovedWithTheirModule) {
  // This override belongs to the chunk One, although replace itself was defined in the chunk "set
  // up".
  RunScript("replace('Garden.Plant.Describe', function() return 'one' end)", "One", globals);
  RunScript("replace('Garden.Plant.Kind', function() return 'two' end)", "Two", globals);
  // The replacement is itself a C++ function. This call bypasses replace, so TearDown does not
  // know the name and RemoveOverridesOf has to remove the override.
  RunScript("Override('Garden.Plant.IncrementCount', Garden.Shed.Seven)", "One", globals);
  EXPECT_EQ(Plant::IncrementCount(), 7);
  Scripts::RemoveOverridesOf("One");
  EXPECT_NE(Plant::IncrementCount(), 7);
  EXPECT_EQ(Plant("Bo").Describe(), "Bo the two");
}

TEST_F(ScriptOverrides, OverrideReplacesOneOverloadOrAll) {
  Plant plant;
  // With a parameter list the name selects one overload, so Over(3) keeps its C++ result.
  Run("replace('Garden.Plant.Over(int, int)', function(self, a, b) return a + b end)");
  EXPECT_EQ(plant.Over(3, 4), 7);
  EXPECT_EQ(plant.Over(3), 3);
  Run("local old; old = replace('Garden.Plant.Over', function(self, ...) return old(self, ...) end)");
  // The result is 3 * 4 from C++. A 7 would mean that old had called the earlier override, a + b,
  // instead of the original.
  EXPECT_EQ(plant.Over(3, 4), 12);
  EXPECT_EQ(plant.Over("x"), "text x");
  EXPECT_EQ(plant.Over(1.5f), 3);
}

TEST_F(ScriptOverrides, OverridesReplacePropertiesTextsAndOutputArguments) {
  Plant plant;
  Run(R"(
    replace('Garden.Plant.Height', function(self) return self._height * 10 end)
    replace('Garden.Plant.SetHeight', function(self, height) self._height = height + 1 end)
    replace('Garden.Plant.Label', function() return 'a label that is long enough to lie in memory of its own' end)
    replace('Garden.Plant.Measure', function(self, scale) return true, 5, 'm' end)
    replace('Garden.Plant.IncrementCount', function() return 77 end))");
  plant.SetHeight(4);
  // SetHeight(4) stores 4 + 1 = 5, and Height returns 5 * 10 = 50.
  EXPECT_EQ(plant.Height(), 50);
  std::string_view label = plant.Label();
  // The view does not own its characters, so the text that the script returned must survive a full
  // collection.
  Scripts::CollectAllGarbage();
  EXPECT_EQ(label, "a label that is long enough to lie in memory of its own");
  int height = 0;
  std::string unit;
  // The script returns the result first and then the output arguments in order: true, 5 and 'm'.
  EXPECT_TRUE(plant.Measure(1, height, unit));
  EXPECT_EQ(std::to_string(height) + unit, "5m");
  EXPECT_EQ(Plant::IncrementCount(), 77);
}

TEST_F(ScriptOverrides, UnchangedArgumentsReachOriginalByReference) {
  Plant plant;
  Spot spot{5};
  int times = 1;
  Run("local old; old = replace('Garden.Plant.Spread', function(...) return old(...) end)");
  EXPECT_EQ(plant.Spread(spot, times), 7);
  EXPECT_EQ(spot.x, 7);
  EXPECT_EQ(times, 2);

  // A script overrides a C++ function and then calls the original. If it passes on its argument unchanged, the original
  // must get the caller's own object, because it may store the object's address. If the script has changed the object,
  // the original must get the changed copy.
  Run(R"(
    local old
    old = replace('Garden.Shed.Fence', function(spot)
      if spot.x == 8 then spot.x = 1 elseif spot.x == 9 then spot:Step() end
      old(spot)
    end))");
  // With 7 the script leaves the spot alone, so the original sees the caller's address. With 8 it
  // writes a field and with 9 it calls a method that changes the object, so in both cases the
  // original gets a copy.
  for (int x : {7, 8, 9}) {
    spot.x = x;
    Shed::Fence(spot);
    EXPECT_EQ(Shed::Fenced == &spot, x == 7) << x;
  }
  Run("local old; old = replace('Garden.Shed.Adopt', function(plant) old(plant) end)");
  Shed::Adopt(std::make_unique<Plant>("Ann"));
  ASSERT_TRUE(Shed::Adopted);
  // The exchange also empties the static pointer, so the plant does not live on into other tests.
  EXPECT_EQ(std::exchange(Shed::Adopted, nullptr)->Name, "Ann");
}

TEST_F(ScriptOverrides, ChangedArgumentsReachOriginal) {
  Run(R"(
    local weigh, progress
    weigh = replace('Garden.Shed.WeightOfFirst', function(pebbles) pebbles[1].Weight = 7 return weigh(pebbles) end)
    progress = replace('Garden.Shed.Progress', function(goals) goals[1].Progress = 4 return progress(goals) end))");
  EXPECT_EQ(Shed::WeightOfFirst({Pebble(3)}), 7);
  EXPECT_EQ(Shed::Progress(std::vector<Protocol::ActivityGoalData>(1)), 4);
}

TEST_F(ScriptOverrides, OverrideReturnsSameReferenceAsOriginal) {
  Run(R"(
    local rows, corner
    rows = replace('Garden.Shed.Rows', function() local all = rows() if #all == 2 then all[3] = 5 end return all end)
    corner = replace('Garden.Shed.Corner', function() return corner() end))");
  Shed::Planted = {1};
  // The list has one element here, so the script returns it unchanged and the caller gets Planted
  // itself. That is why push_back makes Planted grow to 2.
  Shed::Rows().push_back(2);
  EXPECT_EQ(Shed::Planted.size(), 2);
  EXPECT_EQ(Shed::Rows(), (std::vector<int>{1, 2, 5}));  // the script has added 5 to a copy
  EXPECT_EQ(Shed::Planted.size(), 2);
  EXPECT_EQ(Shed::Corner(), &Shed::Middle);
}

TEST_F(ScriptOverrides, OverrideCanReturnNull) {
  Plant oak;
  // With a favourite set, the original would return the oak, so null can only come from the
  // override.
  Shed::Favourite = &oak;
  Run("replace('Garden.Shed.Tallest', function() return nil end)");
  EXPECT_EQ(Shed::Tallest(), nullptr);
  Shed::Favourite = nullptr;
}

TEST_F(ScriptOverrides, OverrideCanAppendToCallersList) {
  Run("local old; old = replace('Garden.Shed.Rake', function(leaves) old(leaves) leaves[#leaves + 1] = #leaves end)");
  std::vector<int> leaves{5};
  Shed::Rake(leaves);
  // The original appends 7 to {5}. The script then evaluates #leaves as 2 on both sides before it
  // assigns, so it writes 2 to index 3.
  EXPECT_EQ(leaves, (std::vector<int>{5, 7, 2}));
}

TEST_F(ScriptOverrides, OverrideOfVoidFunctionNeedsNoReturn) {
  Run("local old; old = replace('Garden.Shed.Store', function(place, count) old(place, count) end)");
  Shared<Seed> place;
  int count = 1;
  Shed::Store(place, count);
  EXPECT_TRUE(place);
  EXPECT_EQ(count, 2);
}

TEST_F(ScriptOverrides, OverridePassesOnMoveOnlyArguments) {
  Run("local old; old = replace('Garden.Shed.KeepRoutine', function(steps) old(steps) end)");
  Plant plant;
  // The routine can only be moved, so it has to pass through the script and reach KeepRoutine
  // without a copy. Once run, Grow(1) raises the height from 3 to 4.
  Shed::KeepRoutine(plant.Grow(1));
  Running(std::exchange(Shed::Begun, {})).Step();
  EXPECT_EQ(plant.Height(), 4);
}

TEST_F(ScriptOverrides, OverrideReturnsOwnershipFromOriginal) {
  // The variable given is a global, so the script still refers to the plant after ownership has
  // gone to the caller. When the caller destroys the plant, that reference must read as null.
  Run("local old; old = replace('Garden.Shed.Give', function() given = old() given.Name = 'Ann' return given end)");
  std::unique_ptr<Plant> plant = Shed::Give();
  ASSERT_TRUE(plant);
  EXPECT_EQ(plant->Name, "Ann");
  plant = nullptr;
  EXPECT_TRUE(RunScript("return IsNull(given)", "later", globals).Get<bool>());
  Run("replace('Garden.Shed.Give', function() return nil end)");
  EXPECT_FALSE(Shed::Give());
  Run("replace('Garden.Shed.Give', function() return Garden.Rose('own') end)");
  EXPECT_EQ(Shed::Give()->Name, "") << "the object was changed after scripts had received it";
}

TEST_F(ScriptOverrides, OverrideCannotReturnObjectSharedWithCpp) {
  Run("local own = Override('Garden.Shed.Give', nil)() own:Outshine(own) "
      "replace('Garden.Shed.Give', function() return own end) function share() return own end");
  // While C++ holds a shared pointer to the plant, it cannot also be given away as a unique
  // pointer, so Give must return another object. Once the shared pointer is gone, the same
  // override can hand over own.
  auto shared = RunScript("return share()", "share", globals).Get<std::shared_ptr<Plant>>();
  const Plant* own = shared.get();
  EXPECT_NE(Shed::Give().get(), own);
  shared = nullptr;
  EXPECT_EQ(Shed::Give().get(), own);
}

TEST_F(ScriptOverrides, NestedOverridesKeepTheirOwnResults) {
  Run(R"(
    local height, planted
    height = replace('Garden.Plant.Height', function(plant) tree = plant return Garden.Plant.IncrementCount() end)
    planted = replace('Garden.Plant.IncrementCount', function() local count = planted() height(tree) end))");
  // The inner override returns nothing, so its caller gets the count that planted() has produced.
  // Starting at 10 keeps the count apart from the height of 3, which was computed later.
  Plant::Count = 10;
  EXPECT_EQ(Plant().Height(), Plant::Count) << "not the height, which the second override has asked for last";
}

TEST_F(ScriptOverrides, OverrideReceivesObjectBeingDestroyed) {
  Run("local old; old = replace('Garden.Plant.Height', function(self) return old(self) * 2 end)");
  Plant plant;
  plant.MarkDestroyed();
  // The override must still receive the plant, although it is marked as destroyed, and returns 3 *
  // 2. A reference that the script keeps beyond the call, such as last, reads as null.
  EXPECT_EQ(plant.Height(), 6);
  Run("replace('Garden.Shed.NameOf', function(thing) last = thing return tostring(thing.Height) end)");
  EXPECT_EQ(Shed::NameOf(&plant), "6");
  EXPECT_TRUE(RunScript("return IsNull(last)", "later", globals).Get<bool>());
}

TEST_F(ScriptOverrides, OverrideCanReplaceConstructorBody) {
  Run(R"(
    local old
    old = replace('Garden.Plant.Plant', function(self, name) made = self; old(self, name); self.Name = self.Name .. '!' end))");
  // Only the body of the base constructor is replaced. The Thorns of the Rose are still set up,
  // and the self seen during construction is the same object as the finished rose.
  Rose rose("Ann");
  EXPECT_EQ(rose.Name, "Ann!");
  globals.Set("rose", &rose);
  EXPECT_TRUE(RunScript("return rose.Thorns == 12 and made == rose", "later", globals).Get<bool>());
}

TEST_F(ScriptOverrides, OverriddenRoutinesCanWait) {
  // A wait ends at the first step at which it is ready, so the test counts steps and does not
  // depend on time.
  struct EveryStep : RoutineClock {
    void StartTiming(Wait&) override {}
    bool IsOver(Wait& wait) override { return wait.Ready(); }
  } clock;
  RoutineRunner runner(clock);
  Plant plant;
  Run(R"(
    local old
    old = replace('Garden.Plant.Grow', function(self, steps)
      self._height = 100
      coroutine.yield()
      coroutine.yield(old(self, steps))
      self._height = self._height + 1000
    end))");
  // Start runs up to the first yield, which leaves the height at 100. The next step begins
  // Grow(2), which adds 1 in each of two steps, and when it has ended the script adds 1000: 100 +
  // 2 + 1000 = 1102.
  runner.Start(plant.Grow(2));
  EXPECT_EQ(plant.Height(), 100);
  runner.Step();
  EXPECT_EQ(plant.Height(), 101);
  runner.Step();
  runner.Step();
  EXPECT_EQ(plant.Height(), 1102);
  EXPECT_EQ(runner.Count(), 0);
}

TEST_F(ScriptOverrides, PassErrorsToTheCaller) {
  Plant plant;
  Run("replace('Garden.Plant.Fail', function() error({ 'no rain' }) end)");
  // The error value is a table, and its first element becomes the text of the exception.
  EXPECT_THAT([&] { plant.Fail(); }, testing::ThrowsMessage<ScriptError>("no rain"));
  Run("local old; old = replace('Garden.Plant.Fail', function(self) old(self) end)");
  // The exception of the original passes through the script and must keep its C++ type instead of
  // turning into a ScriptError.
  EXPECT_THROW(plant.Fail(), std::out_of_range) << "another exception than the original's was thrown";
}

}  // namespace
