#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "content/GameAssetManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Window.h"
#include "engine/world/TouchCamera.h"
#include "home/scene/facilities/kinds/FacilitySprite.h"
#include "home/scene/regions/RegionManager.h"
#include "home/scene/regions/RegionRemodelData.h"

namespace {

/// The lobby with `count` sofas that use the same atlas, in a hidden window.
struct Showroom {
  Window window{"Benchmark", 640, 360, true};
  Asset<RegionRemodelData> records = Asset<RegionRemodelData>::Make();
  Ref<Camera> camera;
  std::vector<Ref<FacilityBase>> sofas;

  explicit Showroom(int count) {
    Application::Start({.time = std::make_shared<SteppedTime>()});
    camera = SceneObject::Make("GameCamera", SceneObject::Make("UIRoot"))->Add<Camera>();
    camera->Object()->Add<TouchCamera>();
    GameAssetManager::LoadPrefab("Prefabs/PoolBoss")->Copy();
    GameAssetManager::LoadPrefab("Prefab/Region/RegionManagerFrame")->Copy();
    RegionManager::Instance()->RegionGUIDList = {"Lobby"};
    RegionManager::Instance()->Init();
    for (int at = 0; at < count; ++at) {
      auto record = std::make_shared<FacilitySprite_RemodelData>();
      record->a = std::to_string(at), record->b = "Lobby", record->c = "lobby_sofa_0";
      records->a.push_back(record);
      TransformTreeNode& node = records->c.emplace_back();
      node.a = record->a;
      node.b = Vector3(at % 40 - 20, at / 40 - 12, at) * 0.4f;
      node.d = {0.1f, 0.1f, 1};
    }
    records->OnAfterLoad();
  }
  ~Showroom() { Application::End(); }
  void Furnish() {
    for (const auto& record : records->a) {
      sofas.push_back(RegionManager::Instance()->CurrentRegion()->FindFacility(record->a, records));
      sofas.back()->SetAsTrash();
    }
  }
  /// Runs this many frames. Returns the number of draw calls in the last one.
  int Frames(int count) {
    while (count-- > 0) Application::Frame(1.0 / 60);
    return DrawList::FrameCounts().calls;
  }
};

void FacilitiesWhilePanning(benchmark::State& state) {
  Showroom room(1000);
  room.Furnish();
  state.counters["draw calls"] = room.Frames(200);
  const int64_t before = Allocations();
  for (auto _ : state) {
    room.camera->GetTransform()->SetPosition({std::sin(Clock::Time()), 0, 0});
    room.Frames(1);
  }
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  for (int at = 0; at < 50; ++at) room.sofas[at * 20]->ShowConstructFx("duang_common_select");
  state.counters["draw calls after 50 effects"] = room.Frames(150);
}
BENCHMARK(FacilitiesWhilePanning);

/// 2,000 facilities should take at most twice as long as 1,000.
void BuildingFacilities(benchmark::State& state) {
  Showroom room(static_cast<int>(state.range(0)));
  room.Furnish();  // loads the atlas, which is not measured
  for (auto _ : state) {
    state.PauseTiming();
    RegionManager::Instance()->Reset();
    room.Frames(1);
    state.ResumeTiming();
    room.Furnish();
  }
}
BENCHMARK(BuildingFacilities)->Arg(1000)->Arg(2000);

}  // namespace
