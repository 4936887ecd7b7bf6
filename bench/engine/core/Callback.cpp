#include "engine/core/Callback.h"

#include <benchmark/benchmark.h>

namespace {

struct Listener : Tracked {
  void Hear(int value) { heard += value; }
  int heard = 0;
};

void RaiseToTenListeners(benchmark::State& state) {
  std::array<Listener, 10> all;
  Listeners<void(int)> listeners;
  for (Listener& one : all) listeners.Add({&one, &Listener::Hear});
  for (auto _ : state) listeners.Raise(1);
  benchmark::DoNotOptimize(all[9].heard);
}
BENCHMARK(RaiseToTenListeners);

/// Baseline for RaiseToTenListeners: calls plain functions, without the checks and the error handling of Listeners.
void CallTenFunctions(benchmark::State& state) {
  std::array<Listener, 10> all;
  std::vector<std::function<void(int)>> functions;
  for (Listener& one : all) functions.emplace_back([&one](int value) { one.Hear(value); });
  for (auto _ : state) {
    for (auto& function : functions) function(1);
    benchmark::ClobberMemory();
  }
}
BENCHMARK(CallTenFunctions);

}  // namespace
