#include "engine/core/objects/Template.h"

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "Idle.h"
#include "engine/core/objects/World.h"
#include "engine/files/text/Json.h"

namespace {

/// Returns the JSON text of a panel with 20 rows of 9 cells. Each cell has a component.
std::string PanelText() {
  std::string text = R"({ "name": "Panel", "children": [)";
  for (int row = 0; row < 20; ++row) {
    text += std::string(row ? "," : "") + R"({ "name": "Row", "children": [)";
    for (int cell = 0; cell < 9; ++cell)
      text += std::string(cell ? "," : "") + R"({ "name": "Cell", "position": [1, 2, 3], "components": [
        { "type": "Idle", "fields": { "Count": 3, "Label": "Cell of a row", "Points": [[1, 2], [3, 4]] } } ] })";
    text += "] }";
  }
  return text + "] }";
}

void ReadATemplate(benchmark::State& state) {
  std::string text = PanelText();
  for (auto _ : state) benchmark::DoNotOptimize(Template::Read(Json::Parse(text), "Panel.prefab"));
}
BENCHMARK(ReadATemplate)->Unit(benchmark::kMicrosecond);

/// Creates a panel and destroys it, as when the player opens and closes it.
void CopyATemplate(benchmark::State& state) {
  auto panel = Template::Read(Json::Parse(PanelText()), "Panel.prefab");
  int64_t before = Allocations();
  for (auto _ : state) {
    panel->Copy()->DestroyNow();
    World::FreeDestroyedObjects();
  }
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
}
BENCHMARK(CopyATemplate)->Unit(benchmark::kMicrosecond);

/// Sends the notification "OnSpawned" to all views of a board, as an object pool does when it hands them out.
void NotifyViews(benchmark::State& state) {
  auto root = SceneObject::Make("Views");
  for (int at = 0; at < 2500; ++at) SceneObject::Make("View", root)->Add<Idle>();
  for (auto _ : state) root->CallOnComponentsInTree("OnSpawned");
  state.SetItemsProcessed(state.iterations() * 2500);
  World::Clear();
}
BENCHMARK(NotifyViews);

void SwitchViewsOffAndOn(benchmark::State& state) {
  auto root = SceneObject::Make("Views");
  for (int at = 0; at < 2500; ++at) SceneObject::Make("View", root)->Add<Idle>();
  for (auto _ : state) root->SetActive(false), root->SetActive(true);
  state.SetItemsProcessed(state.iterations() * 2500);
  World::Clear();
}
BENCHMARK(SwitchViewsOffAndOn);

}  // namespace
