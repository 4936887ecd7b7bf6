#pragma once
#include <chrono>
#include <thread>

/// Calls `step` until `done` returns true. Returns false after 30 seconds. The limit is a time and not a number of
/// steps, because thousands of steps can pass before a busy machine lets another thread run.
template <class Done, class Step>
bool StepUntil(Done done, Step step) {
  auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
  while (!done()) {
    if (std::chrono::steady_clock::now() > end) return false;
    step();
    std::this_thread::yield();
  }
  return true;
}
