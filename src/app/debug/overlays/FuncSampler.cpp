#include "app/debug/overlays/FuncSampler.h"

#include "engine/core/time/Clock.h"

void FuncSampler::TestFunc(const std::string&, Callback<void()> testFunc) {
  [[maybe_unused]] const double begin = Clock::Real();
  testFunc();
  [[maybe_unused]] const double end = Clock::Real();
}
