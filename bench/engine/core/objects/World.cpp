#include "engine/core/objects/World.h"

#include <benchmark/benchmark.h>

#include "Idle.h"
#include "Ticking.h"

namespace {

void StepComponents(benchmark::State& state) {
  for (int at = 0; at < 2500; ++at) SceneObject::Make("Ticking")->Add<Ticking>();
  World::FirstFrameSteps();
  for (auto _ : state) World::FrameSteps();
  state.SetItemsProcessed(state.iterations() * 2500);
  World::Clear();
}
BENCHMARK(StepComponents);

/// Searches all scenes for a component that doesn't exist. This happens when code asks for a singleton that wasn't
/// created.
void SearchInVain(benchmark::State& state) {
  for (int at = 0; at < 10'000; ++at) SceneObject::Make("Idle")->Add<Idle>();
  for (auto _ : state) benchmark::DoNotOptimize(FindFirstExact<Ticking>());
  World::Clear();
}
BENCHMARK(SearchInVain);

/// Moves the root of a tree, then reads the positions of its 1,000 objects.
void MoveATree(benchmark::State& state) {
  std::vector<Ref<Transform>> places{SceneObject::Make("Root")->GetTransform()};
  for (int at = 0; at < 1000; ++at)
    places.push_back(SceneObject::Make("Part", places[at / 4]->Object())->GetTransform());
  for (auto _ : state) {
    places[0]->SetLocalPosition({1, 2, 3});
    for (auto place : places) benchmark::DoNotOptimize(place->Position());
  }
  state.SetItemsProcessed(state.iterations() * 1000);
  World::Clear();
}
BENCHMARK(MoveATree);

}  // namespace
