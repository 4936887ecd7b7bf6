/*
 * Checks the border between C++ and the script machine: tables, calls, errors, coroutines, modules
 * and the sandbox. Most tests run a small chunk, take a function or table from its results, and
 * use that from C++. The machine is shared by the tests, so globals, loaders and the print
 * function stay in place until something replaces them. The helpers Function and ErrorOf turn an
 * expression into a callable function and a failing step into an error that can be examined.
 */
#include "engine/script/Scripts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Allocations.h"
#include "engine/script/Garden.h"

using namespace Garden;
using testing::HasSubstr;

namespace {

// The chunk is called "test" and has a single line unless the expression has more, which is why
// error positions below begin with "test:1:".
ScriptFunction Function(const std::string& expression) {
  return RunScript("return " + expression, "test").Get<ScriptFunction>();
}

// If the step does not fail, the returned error says "no error", so the text comparison in the
// calling test fails with a readable message. Exceptions of other types pass through.
ScriptError ErrorOf(const std::function<void()>& step) {
  try {
    step();
  } catch (const ScriptError& error) {
    return error;
  }
  return ScriptError("no error");
}

TEST(ScriptTable, ReadsAndWritesByKeyAndPath) {
  ScriptTable table = ScriptTable::New();
  table.Set("name", "Ann");
  table.Set(2, 7.0);
  table.Set("off", false);
  table.Set("inner", ScriptTable::New());
  table.SetPath("inner.list", std::vector<int>{1, 2});
  EXPECT_EQ(table.Get<std::string>("name"), "Ann");
  // A value of the wrong type reads as the default and does not throw.
  EXPECT_EQ(table.Get<int>("name"), 0);
  EXPECT_EQ(table.Get<int>(2), 7);
  // A stored false counts as present, so Has cannot simply test whether the value is true.
  EXPECT_TRUE(table.Has("off") && !table.Has("on"));
  EXPECT_EQ(table.GetPath<std::vector<int>>("inner.list"), (std::vector<int>{1, 2}));
  EXPECT_EQ(table.GetPath<int>("nothing.at.all"), 0);
  EXPECT_EQ(table.GetPath<ScriptTable>("inner"), table.Get<ScriptTable>("inner"));
  // Reading along a missing path gives the default, but writing does not create the missing tables
  // and throws.
  EXPECT_THROW(table.SetPath("nothing.at", 1), ScriptError);
}

TEST(ScriptTable, TableFindsMembersThroughIndex) {
  ScriptTable table = ScriptTable::New(true);
  EXPECT_TRUE(table.Get<ScriptFunction>("print"));
  // Get follows __index and so finds the global print, while Has looks at the table's own keys.
  EXPECT_FALSE(table.Has("print"));
  // Objects of scripts find the members of their class through __index, which may be a table or a function.
  ScriptTable instance = RunScript(R"(
    local Base = { Awake = function() return 'base' end }
    local Panel = setmetatable({}, { __index = function(_, key) return Base[key] end })
    return setmetatable({}, { __index = Panel }), setmetatable({}, { __index = function() error('broken') end }))",
                                   "classes")
                             .Get<ScriptTable>();
  // The lookup goes from the instance to Panel, whose __index is a function, and from there to
  // Base.
  EXPECT_EQ(instance.Get<ScriptFunction>("Awake").Call(instance).Get<std::string>(), "base");
  EXPECT_FALSE(instance.Get<ScriptFunction>("Update"));
  // The table is its own __index, so the search for a missing key runs in a circle. The machine
  // ends it with an error, which must reach C++ as an exception.
  ScriptTable loop = RunScript("local t = {}; t.__index = t; return setmetatable(t, t)", "loop").Get<ScriptTable>();
  EXPECT_THROW(loop.Get<int>("missing"), ScriptError);
}

TEST(ScriptGlobal, FollowsDottedNames) {
  // No table is passed here, so UIManager becomes a real global, which ScriptGlobal can then find.
  RunScript("UIManager = { Instance = { Depth = 4 }, Show = function(name) return name .. '!' end }", "ui");
  EXPECT_EQ(ScriptGlobal<int>("UIManager.Instance.Depth"), 4);
  EXPECT_EQ(ScriptGlobal<ScriptFunction>("UIManager.Show").Call("Badge").Get<std::string>(), "Badge!");
  EXPECT_FALSE(ScriptGlobal<ScriptFunction>("UIManager.Missing.Show"));
  // Calling an empty function does nothing and gives no results, so callers need not test for a
  // missing script function first.
  EXPECT_EQ(ScriptFunction().Call(1, 2).Count(), 0);
  EXPECT_EQ(ScriptGlobal<Ref<Plant>>("UIManager.Instance"), nullptr);
}

TEST(ScriptFunction, FunctionReturnsAnyNumberOfResults) {
  ScriptResults results = Function("function(...) return ... end").Call(1, "two", nullptr, 4.5, true);
  // The nil in the middle counts as a result, and the numbering starts at 1.
  EXPECT_EQ(results.Count(), 5);
  EXPECT_EQ(results.Get<std::string>(2), "two");
  EXPECT_EQ(results.Get<double>(4), 4.5);
  // 4.5 has no exact int value, so the default comes back and not a truncated 4.
  EXPECT_EQ(results.Get<int>(4), 0);
  EXPECT_TRUE(results.Get<bool>(5));
  EXPECT_EQ(results.Get<int>(6), 0);
}

TEST(ScriptErrors, ErrorsKeepTextAndTraceAcrossLanguages) {
  Plant plant;
  ScriptFunction fail = Function("function(plant) local function inner() plant:Fail() end inner() end");
  ScriptError error = ErrorOf([&] { fail.Call(&plant); });
  // The text "no water" comes from the C++ exception, and the position is that of the script line
  // that called Fail.
  EXPECT_THAT(error.what(), HasSubstr("test:1: no water"));
  EXPECT_THAT(error.Trace(), HasSubstr("inner"));

  // The error passes from the inner script through C++ to the outer one. It keeps its first position, and its trace has
  // both scripts.
  plant.OnWater = [&](int) { return fail.Call(&plant).Get<int>(); };
  ScriptError outer = ErrorOf(
      [&] { Function("function(plant) local function outer() plant.OnWater(1) end outer() end").Call(&plant); });
  EXPECT_STREQ(outer.what(), error.what());
  EXPECT_THAT(outer.Trace(), testing::AllOf(HasSubstr("inner"), HasSubstr("outer")));

  EXPECT_THAT(ErrorOf([] { RunScript("error({})", "x"); }).what(), HasSubstr("an error that is a table"));
  EXPECT_THAT(ErrorOf([] { RunScript("a b", "broken"); }).what(), HasSubstr("broken:1: syntax error"));
}

TEST(ScriptErrors, CppErrorEndsCoroutineUnlessCaught) {
  Plant plant;
  // The first coroutine does not catch the C++ error, so resume reports it and the coroutine is
  // dead. The second yields 2 and then catches the same error with pcall, so it runs on and
  // returns false.
  EXPECT_TRUE(Function(R"(function(plant)
    local co = coroutine.create(function() plant:Fail() end)
    local ok, text = coroutine.resume(co)
    local again = coroutine.wrap(function() coroutine.yield(plant:Over(2)); return pcall(plant.Fail, plant) end)
    return not ok and text:find('no water') and coroutine.status(co) == 'dead' and again() == 2 and again() == false
  end)")
                  .Call(&plant)
                  .Get<bool>());
}

TEST(ScriptErrors, ErrorsDestroyCppObjectsOnTheStack) {
  struct Witness {
    explicit Witness(int& count) : alive(count) { ++alive; }
    ~Witness() { --alive; }
    int& alive;
  };
  int alive = 0, most = 0;
  ScriptFunction again = Function("function(f, n) if n == 0 then error('deep') end return f(n - 1) end");
  Callback<int(int)> down = [&](int n) {
    Witness here(alive);
    most = std::max(most, alive);
    return again.Call(down, n).Get<int>();
  };
  EXPECT_THROW(down(5), ScriptError);
  // The calls go from n = 5 down to n = 0, which makes six nested C++ frames with one Witness
  // each.
  EXPECT_EQ(most, 6);
  // The error starts in the innermost script. Leaving the C++ frames by a plain jump would skip
  // the destructors and leave the count above zero.
  EXPECT_EQ(alive, 0);
}

TEST(ScriptCalls, NestAndCannotYieldThroughCpp) {
  Callback<int(int)> recurse;
  // The addition after f(n - 1) prevents a tail call, so each level keeps a script frame and a C++
  // frame on the stack.
  ScriptFunction step = Function("function(f, n) if n == 0 then return 0 end return 1 + f(n - 1) end");
  recurse = [&](int n) { return step.Call(recurse, n).Get<int>(); };
  EXPECT_EQ(recurse(50), 50);
  EXPECT_THAT(ErrorOf([&] { recurse(1000); }).what(), HasSubstr("stack overflow"));
  // The overflow must leave the machine usable, so the same depth as before works again.
  EXPECT_EQ(recurse(50), 50);
  // The yield happens inside a coroutine, but the C++ function Apply lies between the two. The
  // message must therefore speak of the yield and must not claim that there is no coroutine.
  EXPECT_TRUE(RunScript("local ok, text = coroutine.resume(coroutine.create(function() "
                        "Garden.Shed.Apply(function() coroutine.yield() end, 1) end)) "
                        "return not ok and text:find('outside a coroutine') == nil and text:find('yield') ~= nil",
                        "yield")
                  .Get<bool>());
}

TEST(ScriptCalls, PassingTextsAllocatesNothing) {
  // The name is too long for the buffer inside the usual std::string types, so a copy on the way
  // would show up as an allocation.
  Plant plant("the oldest walnut tree of the garden");
  ScriptFunction ask = Function("function(plant) return plant:IsCalled('the oldest walnut tree of the garden') end");
  // The first call is made before counting, so that work done only once does not disturb the
  // result.
  EXPECT_TRUE(ask.Call(&plant).Get<bool>());
  const int64_t before = Allocations();
  ask.Call(&plant);
  EXPECT_EQ(Allocations(), before);
}

TEST(ScriptHolds, ScriptReferencesCanBeReleasedOnAnyThread) {
  auto seed = std::make_shared<Seed>();
  ScriptTable table = ScriptTable::New(), copy = table;
  table.Set("seed", seed);
  Callback<int(int)> callback = ScriptTable(table).Get<Callback<int(int)>>("none");
  table.Set("f", Function("function(n) return n end"));
  callback = table.Get<Callback<int(int)>>("f");
  // The table lives on through copy, and the callback holds its function independently of either.
  table.Release();
  Scripts::CollectAllGarbage();
  EXPECT_EQ(copy.Get<std::shared_ptr<Seed>>("seed"), seed);
  // The last reference to the table goes away on another thread. The table itself is collected
  // afterwards on this thread, once join has returned.
  std::thread([last = std::move(copy)]() mutable { last.Release(); }).join();
  Scripts::CollectAllGarbage();
  Scripts::CollectAllGarbage();  // the second pass frees what the first has finalised
  // Only the local pointer is left, so the collected table has given up its share of the seed.
  EXPECT_EQ(seed.use_count(), 1);
  EXPECT_EQ(callback(3), 3);
}

TEST(ScriptModules, ComeFromTheLoadersInOrder) {
  // The loaders are not removed at the end of the test, so they share ownership of the list
  // instead of referring to a local variable.
  auto asked = std::make_shared<std::vector<std::string>>();
  auto Text = [](std::string_view text) { return Bytes(text.begin(), text.end()); };
  Scripts::AddLoader([=](std::string name) -> std::optional<Bytes> {
    asked->push_back(name);
    // The text begins with a UTF-8 byte order mark, which the machine must skip. The chunk
    // receives the name of its module as its argument.
    if (name == "UI.Badge")
      return Text("\xEF\xBB\xBFlocal name = ... return { name = name, other = require('UI/Dot') }");
    return std::nullopt;
  });
  Scripts::AddLoader([=](std::string name) -> std::optional<Bytes> {
    if (name == "UI/Dot") return Text("return 5");
    if (name == "Broken") return Text("return +");
    return std::nullopt;
  });
  EXPECT_TRUE(RunScript("local badge = require('UI.Badge') return badge.name == 'UI.Badge' and badge.other == 5 and "
                        "badge == require('UI.Badge')",
                        "main")
                  .Get<bool>());
  // The first loader is asked for each module before the second. The repeated require of UI.Badge
  // does not appear because the loaded module is reused.
  EXPECT_EQ(*asked, (std::vector<std::string>{"UI.Badge", "UI/Dot"}));
  // A missing module is reported at the line that requires it, whereas a module that does not
  // compile is reported at its own line.
  EXPECT_THAT(ErrorOf([] { RunScript("require('Missing')", "main"); }).what(),
              HasSubstr("main:1: module 'Missing' not found"));
  EXPECT_THAT(ErrorOf([] { RunScript("require('Broken')", "main"); }).what(), HasSubstr("Broken:1:"));
}

TEST(ScriptMachine, RunsOnTheMainThreadOnly) {
  Callback<int(int)> callback;
  ScriptTable table = ScriptTable::New();
  table.Set("f", Function("function(n) return n end"));
  callback = table.Get<Callback<int(int)>>("f");
  // Use on the wrong thread is an error of the program and not of a script, so it is a
  // std::logic_error. The callback stays usable on the main thread.
  std::thread([&] { EXPECT_THROW(callback(1), std::logic_error); }).join();
  EXPECT_EQ(callback(1), 1);
}

TEST(ScriptMachine, ScriptsCannotLeaveSandbox) {
  // Compiled chunks are refused even if the script asks for them with mode 'b', while source text
  // still loads. The metatable of a C++ object reads as false, so scripts cannot get hold of it
  // and change it.
  EXPECT_TRUE(RunScript(R"(
    local compiled = string.dump(function() end)
    return io == nil and debug == nil and dofile == nil and loadfile == nil and package.loadlib == nil
       and os.getenv == nil and os.execute == nil and os.remove == nil and type(os.time()) == 'number'
       and load(compiled) == nil and load(compiled, 'x', 'b') == nil and load('return 3')() == 3
       and load('return x', 'x', 't', { x = 4 })() == 4 and getmetatable(Garden.Seed()) == false)",
                        "sandbox")
                  .Get<bool>());
  EXPECT_THROW(RunScript(RunScript("return string.dump(function() end)", "x").Get<std::string>(), "x"), ScriptError);
}

TEST(ScriptMachine, ForgetRemovesAllScriptChanges) {
  // This changes a global, a library table, the module path, the loaded modules and a C++
  // function, so that the reset has something to undo in each place.
  RunScript(
      "Visitor = 'Fenn' string.upper, string.shout = nil, string.upper package.path = 'lost/?.lua' "
      "package.loaded.Old = {} Override('Garden.Plant.Describe', error)",
      "first");
  Scripts::ResetToInitialState();
  EXPECT_TRUE(RunScript("return Visitor == nil and string.shout == nil and ('a'):upper() == 'A' and package.path == '' "
                        "and package.loaded.Old == nil",
                        "second")
                  .Get<bool>());
  EXPECT_EQ(Plant("Bo").Describe(), "Bo the plant");
}

TEST(ScriptRoutines, RoutinesRunBetweenScriptAndCpp) {
  struct EveryStep : RoutineClock {
    void StartTiming(Wait&) override {}
    bool IsOver(Wait& wait) override { return wait.Ready(); }
  } clock;
  RoutineRunner runner(clock);
  std::string lines;
  Scripts::SetPrint([&](std::string line) { lines += line + ";"; });
  runner.Start(RunScriptAsRoutine(R"(
    print('a', 1)
    coroutine.yield()
    print('b')
    coroutine.yield(function() coroutine.yield() print('inner') end)
    print('c'))",
                                  "steps"));
  // Start runs the chunk up to its first yield. One step then prints b and enters the inner
  // function up to its own yield. The next step finishes the inner function and goes on to c at
  // once.
  EXPECT_EQ(lines, "a\t1;");
  runner.Step();
  EXPECT_EQ(lines, "a\t1;b;");
  runner.Step();
  EXPECT_EQ(lines, "a\t1;b;inner;c;");
  EXPECT_EQ(runner.Count(), 0);

  std::string error;
  // The chunk is taken by value because the routine is suspended and continues after the argument
  // of the call is gone. The pointer is safe to keep here because error outlives the runner's
  // steps.
  auto Watch = [](std::string chunk, std::string* error) -> Routine {
    try {
      co_await RunScriptAsRoutine(std::move(chunk), "late");
    } catch (const ScriptError& e) {
      *error = e.what() + e.Trace();
    }
  };
  runner.Start(Watch("local function deep() coroutine.yield() error('late error') end deep()", &error));
  // The chunk has only reached its yield, so the error comes in a later step and must then arrive
  // at the co_await with the script's trace.
  EXPECT_EQ(error, "");
  runner.Step();
  EXPECT_THAT(error, testing::AllOf(HasSubstr("late:1: late error"), HasSubstr("deep")));
  // The print function refers to the local variable lines and must not outlive it.
  Scripts::SetPrint(nullptr);
}

}  // namespace
