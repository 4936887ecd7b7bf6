#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityFailConditionInfoSheet.h"
#include "config/sheets/events/ActivitySublineConstructSheet.h"
#include "events/ActivityManager.h"
#include "events/seaside/SublineConstructAct.h"

namespace {

template <class Sheet, class Row>
void Fill(Row row) {
  auto sheet = ConfManager::Instance()->LoadCSVSheet<Sheet>();
  sheet->DataArray.clear(), sheet->DataDict = {};
  const auto shared = std::make_shared<Row>(std::move(row));
  if constexpr (requires { sheet->DataDict[shared->ActivityId] = shared; })
    sheet->DataDict[shared->ActivityId] = shared;
  else
    sheet->DataDict[shared->ActivityId] = std::make_shared<TamberUtils::Rows<Row>>(1, shared);
  sheet->DataArray.push_back(shared);
}

// Every analytics report contains the player's lives and level in the seaside event. Reading them must not allocate
// memory or save anything, unless a life has been restored.
void ReadSeasideForAThousandReports(benchmark::State& state) {
  OwnFolder folder;
  Application::Start({.persistentFolder = folder.path, .packageFolder = OwnFolder::BuiltPackage()});
  const std::string id = ActivityManager::SUBLINE_CONSTRUCT_HAWAII_2020;
  ActivityBaseInfoData event;
  event.ActivityId = id;
  event.IsActive = event.AllowOffline = true;
  event.CycleType = 10;
  Fill<ActivityBaseInfoSheet>(event);
  ActivityFailConditionInfoData lives;
  lives.ActivityId = id;
  lives.MaxNum = 10;
  lives.FailCondition = "Le,0";
  lives.RecoverType = "Disposable";
  lives.RecoverTime = "1|1800|1";
  Fill<ActivityFailConditionInfoSheet>(lives);
  ActivitySublineConstructData level;
  level.ActivityId = id;
  Fill<ActivitySublineConstructSheet>(level);
  ActivityManager::Instance()->InitActivityData();
  ActivityManager::Instance()->JoinActivity(id);
  // The player must have no lives: only then does the event also check when the next life is restored.
  if (SublineConstructAct::GetLifeForAnalysis() != 0) state.SkipWithError("the event is not open");

  const auto report = [] {
    for (int times = 0; times < 1000; ++times)
      benchmark::DoNotOptimize(SublineConstructAct::GetLifeForAnalysis() + SublineConstructAct::GetLevelForAnalysis());
  };
  report();
  const int64_t before = Allocations();
  for (auto _ : state) report();
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  Application::End();
}
BENCHMARK(ReadSeasideForAThousandReports);

}  // namespace
