#include "home/scene/Loading.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>
#include <thread>

#include "Allocations.h"
#include "OwnFolder.h"
#include "engine/core/objects/Scenes.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/draw/pictures/Texture.h"
#include "engine/files/assets/AssetSet.h"
#include "engine/files/network/Http.h"
#include "engine/script/Scripts.h"
#include "engine/ui/TextGraphic.h"
#include "home/scene/ConstructManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"

// Plays the real game as a new player, offline, from its first scene. All times are processor times of the main thread
// without drawing. So they don't depend on other programs or on the graphics card.

namespace {

constexpr double FrameBudget = 1.0 / 60;
constexpr int RoundTrips = 20;
constexpr int RestingFrames = 70;  // just over a second, because scripts have an update every second

double ThreadSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

struct Stretch {
  double longest = 0;
  double sum = 0;
  int overBudget = 0;
  int frames = 0;
};

struct Census {
  double objects = 0;
  double assets = 0;
  double bytes = 0;
};

class WholeGame : public Tracked {
 public:
  WholeGame() {
    AssetSet::Loaded.Add({this, &WholeGame::OnLoaded});
    Application::Start({.persistentFolder = _folder.path, .packageFolder = OwnFolder::BuiltPackage()});
    Renderer::DrawOnlyForScreenshots(true);
    SetReachability(NetworkType::None);
    PuzzleViews::Headless = false;
    Scenes::Load(0);
  }
  ~WholeGame() override {
    Application::End();
    Renderer::DrawOnlyForScreenshots(false);
  }

  /// Runs frames until `done` returns true. If `paced` is true, waits after each frame, so that the workers have as
  /// much time as on a real device.
  Stretch Until(const std::function<bool()>& done, bool paced) {
    Stretch stretch;
    const double giveUp = Clock::Real() + 120;
    while (!done()) {
      if (Clock::Real() > giveUp) throw std::runtime_error("the game hangs in " + Scenes::Active());
      const double start = ThreadSeconds();
      Application::Frame(FrameBudget);
      const double taken = ThreadSeconds() - start;
      stretch = {std::max(stretch.longest, taken), stretch.sum + taken, stretch.overBudget + (taken > FrameBudget),
                 stretch.frames + 1};
      if (paced) std::this_thread::sleep_for(std::chrono::duration<double>(FrameBudget - taken));
    }
    return stretch;
  }

  Stretch UntilSceneTakesClicks(const std::string& scene, bool paced) {
    auto takes = [] { return ScriptGlobal<ScriptFunction>("UIManager.CanClickStatic").Call().Get<bool>(); };
    return Until([&] { return Scenes::Active() == scene && takes(); }, paced);
  }

  Stretch Frames(int count) {
    return Until([&] { return count-- == 0; }, false);
  }

  /// Enters a level and returns to the home scene. Returns the measurements of the return, from the end of the level's
  /// scene.
  Stretch RoundTrip(bool paced) {
    RunScript("UIEzSceneSwitcher.Instance:LoadScene('PuzzleGame')", "there");
    wayIn = Until(PuzzleGameMain::IsGamePlaying, paced);
    UntilSceneTakesClicks("PuzzleGame", false);
    RunScript("UIEzSceneSwitcher.Instance:LoadScene('', function() GameMain.Instance:LeaveScene() end)", "back");
    Until([] { return Scenes::Active() != "PuzzleGame"; }, false);
    return UntilSceneTakesClicks("ConstructGame", paced);
  }

  Census Count() const {
    Scripts::CollectAllGarbage();
    const auto heap = mallinfo2();
    return {static_cast<double>(FindAllExact<Transform>().size()),
            static_cast<double>(std::ranges::count(_assets, false, &std::weak_ptr<void>::expired)),
            static_cast<double>(heap.uordblks + heap.hblkhd)};
  }

  int MostLoadsOfAnAtlas() const {
    int most = 0;
    for (auto [atlas, loads] : _atlasLoads) most = std::max(most, loads);
    return most;
  }

  // Measurements of the last time a level was opened: from the home scene until the board is ready. Set by RoundTrip().
  Stretch wayIn;

 private:
  void OnLoaded(const AssetFile& file, const std::shared_ptr<std::vector<AssetPart>>& parts) {
    std::erase_if(_assets, [](const std::weak_ptr<void>& asset) { return asset.expired(); });
    _assets.push_back(parts);
    const bool isPicture = !parts->empty() && dynamic_cast<Texture*>(parts->front().Object.get());
    if (isPicture && file.Path.starts_with("Atlas/")) ++_atlasLoads[file.Path];
  }

  OwnFolder _folder;
  Window _window{"Benchmark", 1280, 720, true};
  std::vector<std::weak_ptr<void>> _assets;
  Table<std::string, int> _atlasLoads;
};

/// Measures an idle level with its UI. Returns the time in seconds of an idle frame without drawing.
double MeasureIdleLevel(WholeGame& game, benchmark::State& state) {
  auto rest = [&] {
    PuzzleGameMain::PuzzleScene()->ResetIndicates();  // otherwise a hint would appear
    return game.Frames(RestingFrames).sum / RestingFrames;
  };
  auto allocationsAtRest = [&] {
    rest();
    const int64_t before = Allocations();
    rest();
    return Allocations() - before;
  };
  RunScript("Levels.Enter({ InExtraLevel = true, ExtraLevel = 'SixColours' }, 0)", "enter");
  game.Until(PuzzleGameMain::CanPlayerClick, false);
  for (int warming = 0; warming < 10; ++warming) rest();  // fills the object pools
  const double resting = rest();

  Renderer::DrawOnlyForScreenshots(false);
  state.counters["bars at rest, allocations"] = allocationsAtRest();
  RunScript("LevelInspectorManager.Instance:OnPowerClick(PuzzlePowerType.NormalHammer)", "arm");
  state.counters["tool armed, allocations"] = allocationsAtRest();

  int rebuilt = 0;
  const Callback<void(Ref<Component>)> count = [&](Ref<Component>) { ++rebuilt; };
  TextGraphic::Rebuilt().Add(count);
  PuzzleGameMain::Instance()->AddMoveStep(-1);
  rest();
  TextGraphic::Rebuilt().Remove(count);
  state.counters["a changed count, texts rebuilt"] = rebuilt;
  return resting;
}

void LoadingAndComingBack(benchmark::State& state) {
  for (auto _ : state) {
    WholeGame game;
    const Stretch title = game.Until([] { return Scenes::Active() == "LoginScene"; }, true);
    const Stretch loading = game.Until([] { return ConstructManager::Instance()->IsFinishLoading(); }, true);
    const Stretch entry = game.UntilSceneTakesClicks("ConstructGame", true);
    const Stretch later = game.RoundTrip(true);
    state.counters["first scenes, longest in budgets"] = title.longest / FrameBudget;
    state.counters["loading, longest in budgets"] = loading.longest / FrameBudget;
    state.counters["loading, frames over budget"] = loading.overBudget;
    state.counters["entry, longest in budgets"] = entry.longest / FrameBudget;
    state.counters["first load, ms"] = (loading.sum + entry.sum) * 1e3;
    state.counters["later load, longest in budgets"] = later.longest / FrameBudget;
    state.counters["later load, share"] = later.sum / (loading.sum + entry.sum);

    const Stretch firstLevel = game.wayIn;
    game.RoundTrip(true);
    const Stretch secondLevel = game.wayIn;
    const Census before = game.Count();
    for (int trip = 0; trip < RoundTrips; ++trip) game.RoundTrip(false);
    const Census after = game.Count();
    state.counters["20 trips, more objects"] = after.objects - before.objects;
    state.counters["20 trips, more assets"] = after.assets - before.assets;
    state.counters["20 trips, growth of the heap"] = after.bytes / before.bytes - 1;
    state.counters["most loads of an atlas"] = game.MostLoadsOfAnAtlas();

    const double resting = MeasureIdleLevel(game, state);
    for (auto [name, way] : {std::pair{"first level", firstLevel}, {"second level", secondLevel}}) {
      state.counters[name + std::string(", frames to the board")] = way.frames;
      state.counters[name + std::string(", longest in resting frames")] = way.longest / resting;
    }
  }
}

}  // namespace

void RegisterLoadingWhenAsked() {
  if (benchmark::GetBenchmarkFilter() == "Loading")
    benchmark::RegisterBenchmark("Loading", LoadingAndComingBack)->Iterations(1)->Unit(benchmark::kMillisecond);
}
