#pragma once
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/core/Application.h"

/// Adds the counter "frames": the time of an iteration as a fraction of a frame (1/60 s).
inline void AddShareOfAFrame(benchmark::State& state) {
  state.counters["frames"] = {1.0 / 60, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert};
}

/// Runs the application during a benchmark, and counts the allocations per iteration. Run() first calls `turn` once
/// without measuring it, to warm up.
class Measured {
 public:
  explicit Measured(benchmark::State& state) : _state(state) { Application::Start({}); }
  ~Measured() { Application::End(); }
  template <class F>
  void Run(F turn) {
    turn();
    int64_t before = Allocations();
    for (auto _ : _state) turn();
    _state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  }

 private:
  benchmark::State& _state;
};
