#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "engine/files/text/Text.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/entrances/ActivityEntranceBase.h"
#include "events/tokens/ActTokenContainer.h"
#include "player/UserInfoManager.h"

namespace {

constexpr int Events = 9, Stages = 5;

/// A player with nine open live events. Each event has stages that count won levels.
class AllEvents {
 public:
  AllEvents() {
    Application::Start({.persistentFolder = _folder.path, .packageFolder = OwnFolder::BuiltPackage()});
    auto events = ConfManager::Instance()->LoadCSVSheet<ActivityBaseInfoSheet>();
    auto stages = ConfManager::Instance()->LoadCSVSheet<ActivityStageInfoSheet>();
    // Replaces the game's own events, because these are rarely open at the same time.
    events->DataArray.clear(), events->DataDict = {}, stages->DataDict = {};
    for (int at = 0; at < Events; ++at) {
      auto event = std::make_shared<ActivityBaseInfoData>();
      event->ActivityId = Format("ACT_GIFT_{0}", at);
      event->IsActive = event->AllowOffline = true;
      event->CycleType = 10;
      events->DataArray.push_back(event);
      events->DataDict[event->ActivityId] = event;
      auto& ofEvent = stages->DataDict[event->ActivityId] =
          std::make_shared<TamberUtils::Rows<ActivityStageInfoData>>();
      for (int id = 1; id <= Stages; ++id) {
        auto stage = std::make_shared<ActivityStageInfoData>();
        stage->ActivityId = event->ActivityId;
        stage->StageId = id;
        stage->GoalList = "Level-Acc,1000000000";
        ofEvent->push_back(stage);
      }
    }
    ActivityManager& manager = *ActivityManager::Instance();
    manager.InitActivityData();
    for (const auto& event : events->DataArray) manager.JoinActivity(event->ActivityId);
  }
  ~AllEvents() { Application::End(); }

 private:
  OwnFolder _folder;
};

template <class F>
void Measure(benchmark::State& state, F turn) {
  AllEvents game;
  for (int at = 0; at < Events; ++at)
    if (!ActivityManager::Instance()->IsActivityOpen(Format("ACT_GIFT_{0}", at)))
      state.SkipWithError("not all are open");
  turn();
  const int64_t before = Allocations();
  for (auto _ : state) turn();
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
}

// Runs the update that happens every second. Nothing changes, so it must not allocate memory or save anything.
void SecondTickOfAllEvents(benchmark::State& state) {
  Measure(state, [] {
    ActivityManager::Instance()->UpdateAllActivity();
    ActTokenContainer::Instance()->TestCondition();
  });
}
BENCHMARK(SecondTickOfAllEvents);

// Updates three event icons in the home scene, with their countdowns. The texts stay the same, so they must not be
// rebuilt.
void SecondTickOfThreeIcons(benchmark::State& state) {
  std::vector<Ref<ActivityEntranceCallbackEntity>> icons;
  Measure(state, [&] {
    while (icons.size() < 3) {
      const std::string event = Format("ACT_GIFT_{0}", icons.size());
      auto icon = SceneObject::Make("Icon")->Add<ActivityEntranceCallbackEntity>();
      icon->CountDownText = icon->Object()->Add<RichText>();
      icon->OnInit(event, std::nullopt, [event] { return ActivityManager::Instance()->IsActivityOpen(event); });
      icon->OnCallbackInit({}, [event](Ref<RichText> label) { ActivityUtil::ActCloseTimeWriteTmp(event, label); });
      icons.push_back(icon);
    }
    for (const auto& icon : icons) {
      icon->CheckWake(1);
      icon->OnProcessTime();
    }
  });
}
BENCHMARK(SecondTickOfThreeIcons);

// Runs in the frame in which a level is won. The data of each event changes, and after each change the data of all
// events is saved.
void AWonLevelForAllEvents(benchmark::State& state) {
  Measure(state, [] {
    auto& info = Tessel::Construct::UserInfoManager::Instance()->Info;
    info.SetLevel(info.Level() == 1 ? 2 : 1);
  });
}
BENCHMARK(AWonLevelForAllEvents);

}  // namespace
