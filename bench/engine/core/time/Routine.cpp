#include "engine/core/time/Running.h"

#include <benchmark/benchmark.h>

#include "Allocations.h"

namespace {

Routine WaitRepeatedly(float seconds) {
  while (true) co_await Seconds(seconds);
}
Routine Hop() { co_await NextFrame(); }

/// Measures a frame with 1,000 routines. The argument is how long they wait: a very long time, or 0 seconds, so that
/// each routine continues in every frame.
void SteppedRoutines(benchmark::State& state) {
  Application::Start({});
  RoutineHost host;
  for (int count = 0; count < 1000; ++count) host.Start(WaitRepeatedly(static_cast<float>(state.range(0))));
  Application::Frame(0.01);
  int64_t before = Allocations();
  for (auto _ : state) Application::Frame(0.01);
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  Application::End();
}
BENCHMARK(SteppedRoutines)->ArgName("seconds")->Arg(1'000'000)->Arg(0);

void AThousandShortRoutines(benchmark::State& state) {
  Application::Start({});
  RoutineHost host;
  for (auto _ : state) {
    for (int count = 0; count < 1000; ++count) host.Start(Hop());
    Application::Frame(0.01);
  }
  Application::End();
}
BENCHMARK(AThousandShortRoutines);

}  // namespace
