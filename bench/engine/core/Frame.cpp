#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "Idle.h"

namespace {

/// Measures a frame in which nothing happens.
void IdleFrame(benchmark::State& state) {
  Application::Start({});
  for (int64_t at = 0; at < state.range(0); ++at) SceneObject::Make("Idle")->Add<Idle>();
  for (int warm = 0; warm < 3; ++warm) Application::Frame(0.01);
  int64_t before = Allocations();
  for (auto _ : state) Application::Frame(0.01);
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  Application::End();
}
BENCHMARK(IdleFrame)->Arg(0)->Arg(10'000);

}  // namespace
