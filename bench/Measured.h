#pragma once
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/core/Application.h"

/// The application, and what a benchmark allocates once it is warm.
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
