#include "engine/script/Slot.h"

#include <benchmark/benchmark.h>

namespace {

/// Two versions of one function. Guarded() first checks whether a script overrides it. The build adds this check to all
/// functions of the game.
struct Cell {
  [[gnu::noinline]] int Plain(int step);
  [[gnu::noinline]] int Guarded(int step);
  int value = 0;
};
int Cell::Plain(int step) { return value += step; }
int Cell::Guarded(int step) {
  if (auto replacement = Slot<&Cell::Guarded>::OverrideToRun()) return replacement(this, step);
  return value += step;
}

template <auto Operation>
void CheckForOverride(benchmark::State& state) {
  Cell cell;
  for (auto _ : state) {
    for (int at = 0; at < 1000; ++at) (cell.*Operation)(at);
  }
  benchmark::DoNotOptimize(cell.value);
  state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(CheckForOverride<&Cell::Plain>);
BENCHMARK(CheckForOverride<&Cell::Guarded>);

}  // namespace
