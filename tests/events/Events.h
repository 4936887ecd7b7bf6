#pragma once
#include "Activity.pb.h"
#include "events/ActivityEntityBase.h"
#include "events/ActivityManager.h"
#include "framework/MarlowEventManager.h"
#include "framework/clock/TimeUtility.h"
#include "player/Player.h"

/// Live events for tests.
namespace Fair {

class Stall : public ActivityEntityBase {
 public:
  void Init(Shared<const Protocol::ActivityData> data) override {
    ActivityEntityBase::Init(data);
    if (ActivityId == "Act_Faulty") throw std::runtime_error("the stall has fallen over");
  }
  void OnActUniEvent(const ActivityUniqueEvent&) override { ++heard; }
  void SaveData() override {}
  bool ReadData() override { return true; }
  void ResetData() override {}

  int heard = 0;
};

}  // namespace Fair

/// A player with live events of that class, on a Monday.
class EventsTest : public PlayerTest {
 protected:
  static constexpr int NewYear = 1'704'067'200, Hour = 3600, Day = 24 * Hour;

  void SetUp() override {
    PlayerTest::SetUp();
    Sheet("Activity/ActivityForceLocalInfo", "ActivityId,Sn,Condition,DurationSeconds", "");
    Sheet("Activity/ActivityFailConditionInfo", "ActivityId", "");
    Sheet("Activity/ActivityContentInfo", "ActivityId", "");
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId",
          "Act_A,1,\"Rocket-Acc,3\",7\nAct_A,2,\"Rocket-Acc,2\",7");
    Override("ActivityFactory.CreateActivity",
             "function(id, _, needInit) local made = Fair.Stall() made.ActivityId, made.Enabled = id, needInit "
             "return made end");
  }
  /// ActivityId, CycleType, NoticeTime, OpenTime, CloseTime, RewardTime, and what follows.
  void Calendar(const std::string& rows) {
    std::string all;
    for (const std::string& row : Split(rows, '\n')) all += "true,true," + row + "\n";
    Sheet("Activity/ActivityBaseInfo",
          "IsActive,AllowOffline,ActivityId,CycleType,NoticeTime,OpenTime,CloseTime,RewardTime,Prerequisite,"
          "DelayCloseTime",
          all);
    Install();
    Restart();
  }
  void TearDown() override {
    TimeUtility::CHEAT_TIME_OFFSET = 0;
    PlayerTest::TearDown();
  }
  void Start() override {
    Scripts::CollectAll();  // they still hold the events of the last run, which would go on hearing of everything
    PlayerTest::Start();
    Events()->InitActivityData();
  }

  static Ref<ActivityManager> Events() { return ActivityManager::Instance(); }
  static Ref<ActivityBase> A() { return Events()->GetActivity("Act_A"); }
  void Pass(int seconds) {
    Frames(1, seconds);
    Events()->UpdateAllActivity();
  }
  static void Collect(int rockets) {
    MarlowFramework::MarlowEventManager::instance()->Raise(AttribEvent::CreateEvent(AttribType::Rocket, 0, rockets));
  }
  static Protocol::ActivityBaseInfo Remote(int run, Protocol::ActivityStateV2 state, int next,
                                           const std::string& id = "Act_A") {
    Protocol::ActivityBaseInfo info;
    info.set_activityid(id);
    info.set_activitysn(run);
    info.set_state(state);
    info.set_nextstatecountdown(next);
    info.set_closecountdown(next);
    return info;
  }
};
