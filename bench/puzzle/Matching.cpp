#include <filesystem>

#include "Measured.h"
#include "OwnFolder.h"
#include "engine/core/objects/Scenes.h"
#include "engine/draw/Renderer.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/network/Http.h"
#include "engine/ui/Graphic.h"
#include "framework/MarlowEventManager.h"
#include "framework/pools/PoolBossEx.h"
#include "player/UserInfoManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/InitNodes.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/items/GamePlane.h"

// A plain board of nine by nine cells and six colours, on silent views, and with the argument 1 on drawn ones.

namespace {

class Bench {
 public:
  explicit Bench(benchmark::State& state, bool drawn = false) : measured(state) {
    auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    Paths::Set(_folder.path, build / "content/package");
    Resources::Start();
    SetReachability(Reach::None);
    PuzzleViews::Silent = !drawn;
    Tessel::Construct::UserInfoManager::Instance()->PostInit();
  }

  void Start() {
    if (PuzzleGameMain::IsGamePlaying()) GameMain::Instance()->LeaveScene();
    GameLevelManager::Instance()->SetLevelFromExtern("SixColours", "", "", "");
    Scenes::Load("PuzzleGame");
    do Frame();
    while (!PuzzleGameMain::CanPlayerClick());
  }

  /// One frame, with the first possible move when the board waits for one.
  void Play() {
    auto scene = PuzzleGameMain::PuzzleScene();
    if (scene->IsSceneIdle() && scene->IsInIdle() && PuzzleGameMain::CanPlayerClick()) {
      if (auto move = PotentialPopGroup::GetPotentialSwitch(Board())) {
        MarlowFramework::MarlowEventManager::instance()->Raise(ForceSwitchCommand(
            Board().CoordToIndex(move->MatchPositionFrom), Board().CoordToIndex(move->MatchPositionTo)));
      }
    }
    Frame();
  }

  static PuzzleBoard& Board() { return *PuzzleGameMain::PuzzleScene()->CurrentBoard(); }
  static bool Over() { return PuzzleGameMain::Instance()->IsGameEnd(); }

  static void Frame() { Application::Frame(1.0 / 60); }

 private:
  OwnFolder _folder;

 public:
  Measured measured;
};

void StartFill(benchmark::State& state) {
  Bench bench(state, state.range());
  bench.Start();
  bench.measured.Run([] {
    InitNodes::CancelAllNodes(Bench::Board());
    InitNodes::GenerateNodes(Bench::Board(), {NodeType::None});
  });
}
BENCHMARK(StartFill)->DenseRange(0, 1)->Iterations(200);  // the level keeps every piece that was ever made

void AllPossibleMoves(benchmark::State& state) {
  Bench bench(state);
  bench.Start();
  bench.measured.Run([] { benchmark::DoNotOptimize(PotentialPopGroup::GetAllSwitch(Bench::Board())); });
}
BENCHMARK(AllPossibleMoves);

void BusyFrame(benchmark::State& state) {
  Bench bench(state, state.range());
  bench.Start();
  bench.measured.Run([&] {
    PuzzleGameMain::Instance()->Level->SetLimitCounter(30);
    bench.Play();
  });
}
BENCHMARK(BusyFrame)->DenseRange(0, 1)->Iterations(5000);

void RestingFrame(benchmark::State& state) {
  Bench bench(state, true);
  bench.Start();
  for (int frame = 0; frame < 60; ++frame) Bench::Frame();
  int meshes = Graphic::MeshesBuilt();
  bench.measured.Run(Bench::Frame);
  state.counters["meshes"] = Graphic::MeshesBuilt() - meshes;
  state.counters["draw calls"] = Renderer::LastFrame().calls;
}
BENCHMARK(RestingFrame)->Iterations(150);  // a hint comes later

void WholeLevel(benchmark::State& state) {
  Bench bench(state);
  bench.measured.Run([&] {
    for (bench.Start(); !Bench::Over();) bench.Play();
  });
}
BENCHMARK(WholeLevel)->Unit(benchmark::kMillisecond);

int EffectClones() {
  Ref<PoolBossEx> pools = PoolManager::GetPoolBossWithTag("Effects");
  int clones = 0;
  for (const PoolBossItem& item : pools->poolItems)
    clones += PoolBossWorker::NumberOfClones(*pools->PoolItemInfoByName(item.prefabTransform->Name()));
  return clones;
}

void WarmPools() {
  for (int frame = 0; frame < 200; ++frame) Bench::Frame();
}

/// With 30 moves left. There are no bars here, so no coins fly.
void LastBonus(benchmark::State& state) {
  Bench bench(state, true);
  bench.Start();
  WarmPools();
  int clones = EffectClones();
  std::chrono::duration<double, std::milli> worst{};
  bench.measured.Run([&] {
    Ref<PuzzleGameMain> game = PuzzleGameMain::Instance();
    game->SetMoveStep(30);
    game->Level->EndGame(true);
    for (GameMain::Instance()->StartLastBonus(); game->State() == GameState::LastBonus;) {
      auto began = std::chrono::steady_clock::now();
      Bench::Frame();
      worst = std::max<decltype(worst)>(worst, std::chrono::steady_clock::now() - began);
    }
  });
  state.counters["worst frame, ms"] = worst.count();
  state.counters["clones"] = EffectClones() - clones;
}
BENCHMARK(LastBonus)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Until the board rests again; compare its worst frame with a busy one.
void DoubleColourAll(benchmark::State& state) {
  Bench bench(state, true);
  bench.Start();
  WarmPools();
  int clones = EffectClones();
  std::chrono::duration<double, std::milli> worst{};
  bench.measured.Run([&] {
    NodeKey key(NodeType::All, NodeValue::None);
    key.Force = true;
    for (int x : {5, 6}) Bench::Board().GetBlock(x, 5)->ExecuteKey(key, true);
    for (int frame = 0; frame < 5; ++frame) Bench::Frame();
    MarlowFramework::MarlowEventManager::instance()->Raise(
        ForceSwitchCommand(Bench::Board().CoordToIndex({5, 5}), Bench::Board().CoordToIndex({6, 5})));
    auto scene = PuzzleGameMain::PuzzleScene();
    for (int still = 0; still < 5; still = scene->IsSceneIdle() && scene->IsInIdle() ? still + 1 : 0) {
      auto start = std::chrono::steady_clock::now();
      Bench::Frame();
      worst = std::max<decltype(worst)>(worst, std::chrono::steady_clock::now() - start);
    }
  });
  state.counters["worst ms"] = worst.count();
  state.counters["new clones"] = EffectClones() - clones;
}
BENCHMARK(DoubleColourAll)->Iterations(3);

void OnePlane(benchmark::State& state) {
  Bench bench(state, true);
  bench.Start();
  WarmPools();
  bench.measured.Run([] {
    Ref<GamePlane> plane = GamePlane::CreatePlane({});
    bool arrived = false;
    plane->Setup(0, 1);
    plane->StartFly(*Bench::Board().GetBlock(1, 1), [&] { arrived = true; });
    while (!arrived) Bench::Frame();
    plane->PlayPopEffect();
  });
}
BENCHMARK(OnePlane)->Iterations(20);

}  // namespace
