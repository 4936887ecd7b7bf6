#pragma once
#include "events/ActivityManager.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/MarlowEventManager.h"
#include "framework/clock/TimeUtility.h"
#include "framework/events/AttribEvent.h"
#include "home/scene/ConstructDataManager.h"
#include "player/Player.h"

/// A player with live events, on a Monday. Their sheets are empty until a test writes its own, the calendar last.
class EventsTest : public PlayerTest {
 protected:
  static constexpr int NewYear = 1'704'067'200, Hour = 3600, Day = 24 * Hour;

  void SetUp() override {
    PlayerTest::SetUp();
    Sheet("Activity/ActivityForceLocalInfo", "ActivityId,Sn,Condition,DurationSeconds", "");
    Sheet("Activity/ActivityFailConditionInfo", "ActivityId", "");
    Sheet("Activity/ActivityContentInfo", "ActivityId", "");
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId", "");
  }
  /// ActivityId, CycleType, NoticeTime, OpenTime, CloseTime, RewardTime, and what follows. The game starts again with
  /// it.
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
    ConstructDataManager::Instance()->RepairDataHolder().Load();
    Events()->InitActivityData();
    if (!joined.empty()) Events()->JoinActivity(joined);
  }

  static Ref<ActivityManager> Events() { return ActivityManager::Instance(); }
  void Pass(int seconds) {
    Frames(1, seconds);
    Events()->UpdateAllActivity();
  }
  /// Until the day is so many seconds old.
  void At(int seconds) { Pass((seconds - Events()->TimeNow() % Day + Day) % Day); }
  static void Tell(ActUniEventType type, const std::string& source = "", Shared<ActEventDataBase> data = nullptr) {
    MarlowFramework::MarlowEventManager::instance()->Raise(ActivityUniqueEvent(type, source, std::move(data)));
  }
  /// The templates that events put on the panel before or after a level, each with what it shows.
  static std::vector<std::pair<std::string, Shared<StartLevelComponentData>>> Widgets(EStartLevelComponentUsage usage,
                                                                                      const std::string& source = "") {
    std::vector<std::pair<std::string, Shared<StartLevelComponentData>>> widgets;
    auto question = std::make_shared<ActEventDataPrepareStartLevelComponent>();
    question->ComponentUsage = usage;
    question->RaiseAction = [&](const std::string& path, Shared<StartLevelComponentData> data) {
      widgets.emplace_back(path.substr(path.rfind('/') + 1), std::move(data));
    };
    Tell(ActUniEventType::PanelStartLevelComponent, source, question);
    return widgets;
  }
  /// What such a template of an event shows; none when there is none.
  template <class T>
  static Shared<T> Widget(EStartLevelComponentUsage usage, const std::string& source = "") {
    for (const auto& [name, data] : Widgets(usage, source))
      if (auto own = std::dynamic_pointer_cast<T>(data)) return own;
    return nullptr;
  }
  /// Gives the scenes that were started, each with the panel that follows it.
  static std::string EnterHome(bool hasScene = false) {
    Events()->OnPreConstructEnter();
    Events()->ActivityEnterScreenplay(hasScene);
    return NotedScenes();
  }
  static void Collect(int rockets) {
    MarlowFramework::MarlowEventManager::instance()->Raise(AttribEvent::CreateEvent(AttribType::Rocket, 0, rockets));
  }

  std::string joined;  // he takes part in it whenever the game starts
};
