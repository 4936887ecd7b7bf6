#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

class ScriptSlips : public EngineTest {};

TEST_F(ScriptSlips, AreErrorsWithATrace) {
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
      {"Override('Garden.Plant.Planted', function() end) Garden.Plant.Planted()",
       "Garden.Plant.Planted in slip:1 must give a int, not nothing"},
      {"return Vector2(1, 2) + Vector3(1, 2, 3)", "there is no Vector2 + Vector3"},
      {"return 1 / Vector2(1, 2)", "there is no number / Vector2"}};
  for (auto [slip, told] : Slips) {
    try {
      RunScript(std::string("local Shed = Garden.Shed ") + slip, "slip");
      ADD_FAILURE() << slip;
    } catch (const ScriptError& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(told)) << slip;
      EXPECT_FALSE(error.Trace().empty()) << slip;
    }
  }
  RunScript("Override('Garden.Plant.Planted', nil)", "tidy");
}

TEST_F(ScriptSlips, OfReadingAreToldAndEndNothing) {
  Log::Switch(false);
  RunScript("for _ = 1, 2 do assert(Garden.Rose().Hieght == nil and Garden.Shed.Sizse == nil) end", "slip");
  Log::Switch(true);
  EXPECT_TRUE(Logged("Garden.Rose has no member Hieght"));
  EXPECT_TRUE(Logged("Garden.Shed has no member Sizse"));
}

TEST_F(ScriptSlips, OfTooManyArgumentsAreTold) {
  RunScript("assert(Garden.Shed.NameOf(nil, 1, 2) == 'none')", "slip");
  EXPECT_TRUE(Logged("Shed.NameOf takes 1 arguments, not 3"));
}

class ScriptWaits : public EngineTest {
 protected:
  int FramesOf(const char* chunk) {
    Running running = Application::Routines().Start(RunScriptInSteps(chunk, "wait"));
    int frames = 0;
    for (; !running.Done() && frames < 100; ++frames) Frames(1, 0.1);
    return frames;
  }
};

TEST_F(ScriptWaits, TakeTheirTime) {
  EXPECT_EQ(FramesOf("coroutine.yield(Seconds(0.5))"), 5);
  EXPECT_EQ(FramesOf("coroutine.yield(TesselWaitForSeconds(0.3))"), 3);
  EXPECT_EQ(FramesOf("local task = Garden.Shed.Harvest() coroutine.yield(task) assert(task:Get() == 7)"), 1);
  EXPECT_NEAR(FramesOf(R"(
    local box, called = SceneObject.Make('Box')
    local move = tweens.MoveTo(box, Vector3(4, 0, 0), 0.4):Eased(EaseKind.Linear)
    coroutine.yield(Sequence():WhenComplete(function() called = true end):Append(move):Pause(0.2))
    assert(called and box:Place():Position() == Vector3(4, 0, 0)))"),
              7, 1);
}

TEST_F(ScriptWaits, ListenAndSeeTheirObjectToItsEnd) {
  RunScript(R"(
    local object = SceneObject.Make('Lawn')
    local gnome = object:Add(Garden.Gnome)
    gnome.Hat = 'red'
    gnome.Farewell = function() Log.Info(object:Name() .. ' ' .. gnome.Hat) end
    Garden.Shed.Rang:Add(function(times) object:Destroy() Garden.Shed.Rang:RemoveAll() assert(IsNull(object)) end))",
            "listen");
  Shed::Rang.Raise(1);
  Frames();
  EXPECT_TRUE(Logged("Lawn red"));
  EXPECT_TRUE(Shed::Rang.Empty());
}

}  // namespace
