#include <benchmark/benchmark.h>

#include "engine/core/RegisterTypes.h"

int main(int count, char** arguments) {
  RegisterTypes();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
