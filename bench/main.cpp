#include <benchmark/benchmark.h>

#include "engine/core/types/RegisterTypes.h"

int main(int count, char** arguments) {
  RegisterTypes();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
