#include <benchmark/benchmark.h>

#include "Activity.pb.h"
#include "LoginAccount.pb.h"
#include "Measured.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "engine/files/network/Messages.h"
#include "home/scene/ConstructDataManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"

namespace {

/// A running application whose player has 12 kinds of items. If `years` is more than 0, the player has also made two
/// purchases a week for this many years, and has data of 12 live events. The number of events doesn't grow with the
/// years, because each new run of an event replaces the data of its previous run.
class Playing {
 public:
  explicit Playing(int64_t years = 0) {
    Application::Start({.persistentFolder = _folder.path, .packageFolder = OwnFolder::BuiltPackage()});
    for (int id = 0; id < 12; ++id) {
      Player().Info.ItemDataList.push_back({10001 + id, 3});
      Player().Info.ItemDataRecordList.push_back({10001 + id, 9, -6});
    }
    for (int week = 0; week < years * 52; ++week)
      for (int day : {1, 4})
        Player().Info.PaymentRecordList()->push_back({1'700'000'000 + (week * 7 + day) * 86400, "coins_purse", 1.99f});
    for (int id = 0; years > 0 && id < 12; ++id) Player().Info.UpdateActivityData(EventRecord(id));
  }
  ~Playing() { Application::End(); }
  static Tessel::Construct::UserInfoManager& Player() { return *Tessel::Construct::UserInfoManager::Instance(); }

 private:
  static Protocol::ActivityData EventRecord(int id) {
    Protocol::ActivityData data;
    data.set_activityid("Act_" + std::to_string(id));
    data.set_misc(std::string(400, ' '));
    for (int stage = 0; stage < 10; ++stage) data.add_stagelist()->add_goallist()->set_goaltype("Disc");
    return data;
  }

  OwnFolder _folder;
};

// Measures how long it takes to save the player's data. The game does this after every change of gold or stars.
void SaveThePlayer(benchmark::State& state) {
  Playing game(state.range(0));
  for (auto _ : state) {
    ++game.Player().Info.ItemDataList[0].quantity;
    game.Player().SaveData();
  }
  AddShareOfAFrame(state);
}
BENCHMARK(SaveThePlayer)->ArgName("years")->Arg(0)->Arg(10);

// Measures the upload of the save. The game does this in the frame in which a level is won.
void UploadTheSave(benchmark::State& state) {
  Playing game(state.range(0));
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
  for (auto _ : state)
    benchmark::DoNotOptimize(MessageBytes(GameDataManager::Instance()->GenerateDataRequest("guest")));
  state.counters["records"] = GameDataManager::Instance()->GenerateDataRequest("").rdata_size();
  AddShareOfAFrame(state);
}
BENCHMARK(UploadTheSave)->ArgName("years")->Arg(0)->Arg(10);

// Measures how long it takes to read the save. The game does this at each start.
void ReadTheSave(benchmark::State& state) {
  Playing game(state.range(0));
  game.Player().SaveData();
  for (auto _ : state) game.Player().Info.InitFromUserData();
  AddShareOfAFrame(state);
}
BENCHMARK(ReadTheSave)->ArgName("years")->Arg(0)->Arg(10);

void TickTheLives(benchmark::State& state) {
  Playing game;
  game.Player().CostLife(1);
  for (auto _ : state) game.Player().Tick();
}
BENCHMARK(TickTheLives);

}  // namespace
