#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/motion/tweens/Tweens.h"

namespace {

void TweenSteps(benchmark::State& state) {
  constexpr int Tweens = 5000;
  Application::Start({.time = std::make_shared<SteppedTime>()});
  for (int i = 0; i < Tweens; ++i) tweens::MoveTo(SceneObject::Make("Piece"), {5, 5}, 1000);
  tweens::Step(0.01f);
  int before = Allocations();
  for (auto _ : state) tweens::Step(0.0001f);
  state.counters["allocations"] = Allocations() - before;
  state.SetItemsProcessed(state.iterations() * Tweens);
  Application::End();
}
BENCHMARK(TweenSteps)->Unit(benchmark::kMicrosecond);

}  // namespace
