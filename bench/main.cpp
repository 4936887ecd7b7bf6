#include <benchmark/benchmark.h>

#include "engine/core/Log.h"
#include "engine/core/types/RegisterTypes.h"
#include "home/scene/Loading.h"

/// Returns 1 if any error was logged: code that fails early would look fast.
int main(int count, char** arguments) {
  RegisterTypes();
  benchmark::Initialize(&count, arguments);
  RegisterLoadingWhenAsked();
  int errors = 0;
  Log::Lines.Add([&](const std::string&, const std::string&, LogKind kind) {
    errors += kind == LogKind::Exception || kind == LogKind::Error;
  });
  benchmark::RunSpecifiedBenchmarks();
  if (errors > 0) fprintf(stderr, "%d errors\n", errors);
  return errors > 0;
}
