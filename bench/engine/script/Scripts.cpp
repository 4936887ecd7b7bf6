#include "engine/script/Scripts.h"

#include <benchmark/benchmark.h>

#include "Tally.h"

int Tally::Add(int number) { return Sum += number; }
int Tally::Same(int number) { return number; }
void Tally::MoveTo(Vector3 place) { Place = place; }

namespace {

constexpr int Times = 1000;

/// Runs `step` a thousand times in a script. The benchmark ScriptFunction only calls a Lua function, and is the
/// baseline for the others.
void FromScript(benchmark::State& state, const char* step) {
  std::string chunk = std::string("local function same(number) return number end\n") +
                      "return function(tally) for number = 1, 1000 do " + step + " end end";
  auto loop = RunScript(chunk, "loop").Get<ScriptFunction>();
  Tally tally;
  for (auto _ : state) loop.Call(&tally);
  state.SetItemsProcessed(state.iterations() * Times);
}
BENCHMARK_CAPTURE(FromScript, ScriptFunction, "same(number)");
BENCHMARK_CAPTURE(FromScript, StaticOperation, "Tally.Same(number)");
BENCHMARK_CAPTURE(FromScript, Operation, "tally:Add(number)");
BENCHMARK_CAPTURE(FromScript, ValuePassedOn, "tally:MoveTo(Vector3(number, 2, 3))");
BENCHMARK_CAPTURE(FromScript, FieldRead, "local sum = tally.Sum");
BENCHMARK_CAPTURE(FromScript, FieldWrite, "tally.Sum = number");

void CallScriptFunction(benchmark::State& state) {
  auto same = RunScript("return function(number) return number end", "same").Get<ScriptFunction>();
  int sum = 0;
  for (auto _ : state) sum += same.Call(1).Get<int>();
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(CallScriptFunction);

}  // namespace
