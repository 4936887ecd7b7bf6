#include <benchmark/benchmark.h>

namespace {

struct Thing : Tracked {
  int value = 1;
};

/// Reads 1,000 objects in an order that differs from their order in memory.
template <class Pointer>
void SumThrough(benchmark::State& state) {
  std::vector<std::unique_ptr<Thing>> things(1000);
  for (auto& thing : things) thing = std::make_unique<Thing>();
  std::vector<Pointer> pointers;
  for (size_t at = 0; at < things.size(); ++at) pointers.emplace_back(things[at * 7 % things.size()].get());
  for (auto _ : state) {
    int sum = 0;
    for (const Pointer& pointer : pointers) sum += pointer->value;
    benchmark::DoNotOptimize(sum);
  }
  state.SetItemsProcessed(state.iterations() * things.size());
}
BENCHMARK(SumThrough<Thing*>);
BENCHMARK(SumThrough<Ref<Thing>>);

}  // namespace
