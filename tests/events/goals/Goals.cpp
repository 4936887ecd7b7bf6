#include "Activity.pb.h"
#include "events/Events.h"
#include "events/goals/ActivityGoalFactory.h"

namespace {

using GoalsTest = EventsTest;

TEST_F(GoalsTest, GoalTextParserToleratesMalformedInput) {
  Info().SetLevel(49);
  struct {
    const char* text;
    int progress, quantity;
    bool isCompleted;
  } constexpr cases[] = {
      {"", 0, 0, true},
      {"Level-Ge,50", 49, 50, false},
      {" level - ge , 49 ", 49, 49, true},
      {"Level-Gt,LevelMax", 49, 60, false},
      {"Level-Lt,50|Star-Ge,100", 49, 150, false},
      {"ChapDay-Ge,ch2d3", 10000, 20002, false},
      {"ChapDay-Ge,ch2", 0, 0, true},
      {"QuestFin-Eq,quest_Lamp", 0, 0, false},
      {"Level,5", 5, 5, false},
      {"Level-Ge", 0, 0, false},
      {"Luck-Ge,0", 0, 0, false},
  };
  for (auto [text, progress, quantity, isCompleted] : cases) {
    auto goal = ActivityGoalFactory::CreateConditionCheck(text);
    EXPECT_EQ(goal->Progress(), progress) << text;
    EXPECT_EQ(goal->GoalQuantity(), quantity) << text;
    EXPECT_EQ(goal->IsCompleted(), isCompleted) << text;
  }
}

TEST_F(GoalsTest, ScriptErrorInGoalDestructorIsLogged) {
  RunScript("Override('SimpleActivityGoal.SetEnabled', function(_, on) assert(on, 'slip') end)", "slip");
  ActivityGoalFactory::CreateGoal({}, "Level-Ge,50", {}, {}, true, false);
  RunScript("Override('SimpleActivityGoal.SetEnabled', nil)", "tidy");
  EXPECT_TRUE(TakeLogged("slip"));
}

TEST_F(GoalsTest, CollectedItemsCountOnlyWhileGoalIsEnabled) {
  int changes = 0;
  auto goal =
      ActivityGoalFactory::CreateGoal({}, "Rocket-Acc,30", {}, [&](ActivityGoalBase&) { ++changes; }, true, false);
  for (auto [rockets, progress] : {std::pair{10, 10}, {-15, 0}, {29, 29}, {9, 30}, {-5, 30}}) {
    CollectRockets(rockets);
    EXPECT_EQ(goal->Progress(), progress);
  }
  EXPECT_EQ(changes, 4);
  auto later = ActivityGoalFactory::CreateGoal(goal->GetDataList(), "Rocket-Acc,40", {}, {}, false, false);
  CollectRockets(5);
  EXPECT_EQ(later->Progress(), 30);
}

TEST_F(GoalsTest, ProgressCallbackMayDestroyAllGoals) {
  std::unique_ptr<ActivityGoalBase> goal;
  goal = ActivityGoalFactory::CreateGoal(
      {}, "Rocket-Acc,3|Rocket-Acc,5", {}, [&](ActivityGoalBase&) { goal = nullptr; }, true, true);
  goal->OnAttribEvent(AttribEvent::CreateEvent(AttribType::Rocket, 0, 1));
  EXPECT_FALSE(goal);
}

}  // namespace
