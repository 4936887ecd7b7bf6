#pragma once
#include <chrono>
#include <thread>

/// Takes a step again and again until something that others work on is done; false when half a minute was not enough.
/// Steps must not be counted instead: thousands of them pass while a busy machine lets the others wait.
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
