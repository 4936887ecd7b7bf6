#include "Measured.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroups.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"
#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"

namespace {

using PocketBuilding::PocketCustomLoopScrollCellBase;
using PocketBuilding::PocketCustomVerticalScrollRect;

constexpr int Floors = 100;

/// The scroll view of the tower event, with 100 empty floors.
class PlainTower : public Tracked {
 public:
  PlainTower() {
    Log::SetMinimumKind(LogKind::Warning);
    Display::SetSize(1920, 1080);
    auto canvas = SceneObject::Make("Canvas")->Add<Canvas>();
    canvas->SetCamera(SceneObject::Make("Camera")->Add<Camera>());
    auto area = Sized("Floors", Rectangle::GetOrAddOn(*canvas), 420);
    view = area->Object()->Add<PocketCustomVerticalScrollRect>();
    view->content = Sized("Content", area, 0);
    view->content->Object()->Add<ColumnLayout>();
    view->content->Object()->Add<SizeFitter>()->SetFit(false, true);
    auto floor = Sized("Floor", Rectangle::GetOrAddOn(*canvas), 440)->Object();
    view->Init(floor->Add<PocketCustomLoopScrollCellBase>(), Floors, Floors / 2, 7, 1, {this, &PlainTower::Hear});
  }
  ~PlainTower() override { Log::SetMinimumKind(LogKind::Info); }
  void Hear(int, int, float, float) { ++told; }
  void MoveContentBy(float up) { view->SetContentAnchoredPosition({0, view->content->AnchoredPosition().y + up}); }

  Ref<PocketCustomVerticalScrollRect> view;
  int told = 0;

 private:
  static Ref<Rectangle> Sized(const char* name, Ref<Rectangle> above, float height) {
    auto made = Rectangle::New(name, above);
    made->SetAnchorMin({0.5f, 1});
    made->SetAnchorMax({0.5f, 1});
    made->SetPivot({0.5f, 1});
    made->SetSizeDelta({1000, height});
    return made;
  }
};

/// Scrolls past ten floors and back, in steps of 30 units.
void TowerScrolls(benchmark::State& state) {
  Measured measured(state);
  PlainTower tower;
  constexpr int Steps = 10 * 440 / 30;
  int turns = 0;
  measured.Run([&] {
    ++turns;
    for (float way : {30.0f, -30.0f})
      for (int step = 0; step < Steps; ++step) tower.MoveContentBy(way);
  });
  state.counters["told a step"] = static_cast<double>(tower.told - 1) / (2.0 * Steps * turns);
  state.SetItemsProcessed(state.iterations() * 2 * Steps);
}
BENCHMARK(TowerScrolls);

void TowerRests(benchmark::State& state) {
  Measured measured(state);
  PlainTower tower;
  for (int frame = 0; frame < 120; ++frame) Application::Frame(1.0 / 60);
  const int told = tower.told, passes = layout::PassCount();
  measured.Run([] { Application::Frame(1.0 / 60); });
  state.counters["told"] = tower.told - told;
  state.counters["layout passes"] = layout::PassCount() - passes;
}
BENCHMARK(TowerRests);

}  // namespace
