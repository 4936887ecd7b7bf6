#include <benchmark/benchmark.h>

#include "LoginAccount.pb.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "engine/files/network/Http.h"
#include "framework/platform/GameSetting.h"
#include "home/scene/ConstructDataManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"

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

// It falls into the frame of a won level. No frame runs here, so the requests stay in their queue.
void UploadTheSave(benchmark::State& state) {
  Playing game;
  SetReachability(Reach::Local);
  GameSetting::Instance()->IsNetworkAvailable = true;
  game.Player().Info.SetUDID("1001");
  auto known = ConfManager::Instance()->LoadCSVSheet<RepairBaseInfoExSheet>();
  std::vector<Protocol::ProtoRepairData> repairs(700);
  for (int at = 0; at < std::ssize(repairs); ++at) {
    repairs[at].set_repairid("Lobby_sofa_" + std::to_string(at));
    known->DataDict[repairs[at].repairid()] = std::make_shared<TamberUtils::Rows<RepairBaseInfoExData>>();
    repairs[at].set_lastselect("2");
    repairs[at].add_decstyles("2");
  }
  ConstructDataManager::Instance()->RepairDataHolder().LoadFromServerData(repairs);
  for (auto _ : state) GameDataManager::Instance()->SendUserData();
  state.counters["records"] = GameDataManager::Instance()->GenerateDataRequest("").rdata_size();
  state.counters["frames"] = ShareOfAFrame();
  SetReachability({});
}
BENCHMARK(UploadTheSave)->Iterations(500);

void TickTheLives(benchmark::State& state) {
  Playing game;
  game.Player().CostLife(1);
  for (auto _ : state) game.Player().Tick();
}
BENCHMARK(TickTheLives);

}  // namespace
