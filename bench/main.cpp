#include <benchmark/benchmark.h>

#include "engine/core/types/RegisterTypes.h"
#include "home/scene/Loading.h"

int main(int count, char** arguments) {
  RegisterTypes();
  benchmark::Initialize(&count, arguments);
  RegisterLoadingWhenAsked();
  benchmark::RunSpecifiedBenchmarks();
}
