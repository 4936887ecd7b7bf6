#pragma once
#include "events/Events.h"

/// Base of tests with two live events, the flowers and the lanterns. Both are open from 0:00 to 23:00.
class OpenEventsTest : public EventsTest {
 protected:
  static constexpr const char* Flowers = ActivityManager::Flower;
  static constexpr const char* Lanterns = ActivityManager::LANTERN;

  void SetUp() override {
    EventsTest::SetUp();
    Sheet("Activity/ActivityContentInfo", "ActivityId,FirstStartSpot,StartSpot,SuccessSpot,EndSpot,FailSpot,StartPanel",
          "Act_MainThread,lanterns,lanterns again,one lit|two lit,all lit,lost,Lanterns\n"
          "Act_FlowerDecoration,flowers,flowers again|flowers later,,,,Flowers");
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId",
          "Act_MainThread,1,\"Level-Acc,2\",7\nAct_MainThread,2,\"Level-Acc,1\",7");
    Sheet("Activity/ActivityLevelContinuePassingInfo",
          "ActivityId,StageId,LevelContiNum,BoostBuff,ShowBuffImageType,FailOption",
          "Act_FlowerDecoration,0,2,,Earth,Downgrade\nAct_FlowerDecoration,1,2,1,Tulips,downgrade\n"
          "Act_FlowerDecoration,2,2,\"1,1\",Roses,Clear");
    Sheet("Quest/QuestOperationInfo", "OperationId,MethodName,PStrings",
          "Act_MainThread_Start_Complete,UnlockRegion,lane");
    StartWithCalendar("Act_MainThread,1,0000,0000,2300,2300\nAct_FlowerDecoration,1,0000,0000,2300,2300");
    RecordStartedScenes();
    RunScript("Unlocked = ''", "events");
    Override("QuestUtility.UnlockRegion", "function(name) Unlocked = Unlocked .. name .. ' ' end");
  }
  void Start() override {
    time->Advance(Hour);
    EventsTest::Start();
  }

  static std::string TakeScriptText(const std::string& name) {
    auto text = ScriptGlobal<std::string>(name);
    RunScript(name + " = ''", "events");
    return text;
  }
  /// Ends the scene that was started last.
  static void EndScene() { ScriptGlobal<Callback<void(bool, std::string)>>("Over")(false, ""); }
  static void PlayGreetings() {
    while (!EnterHome().empty()) EndScene();
  }
};
