#include <benchmark/benchmark.h>

#include "OwnFolder.h"
#include "player/UserInfoManager.h"

namespace {

/// A running application whose player holds a dozen kinds of items.
class Playing {
 public:
  Playing() {
    Log::Switch(false);
    Application::Start({.persistentFolder = _folder.path, .packageFolder = _folder.Package()});
    for (int id = 0; id < 12; ++id) {
      Player().Info.ItemDataList.push_back({10001 + id, 3});
      Player().Info.ItemDataRecordList.push_back({10001 + id, 9, -6});
    }
  }
  ~Playing() {
    Application::End();
    Log::Switch(true);
  }
  static Tessel::Construct::UserInfoManager& Player() { return *Tessel::Construct::UserInfoManager::Instance(); }

 private:
  OwnFolder _folder;
};

benchmark::Counter ShareOfAFrame() {
  return {1.0 / 60, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert};
}

// After every change of gold or stars.
void SaveThePlayer(benchmark::State& state) {
  Playing game;
  for (auto _ : state) {
    ++game.Player().Info.ItemDataList[0].quantity;
    game.Player().SaveData();
  }
  state.counters["frames"] = ShareOfAFrame();
}
BENCHMARK(SaveThePlayer);

void TickTheLives(benchmark::State& state) {
  Playing game;
  game.Player().CostLife(1);
  for (auto _ : state) game.Player().Tick();
}
BENCHMARK(TickTheLives);

}  // namespace
