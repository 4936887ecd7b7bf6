#pragma once
#include "engine/core/objects/Component.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Running.h"

/// Processes a long sequence over several frames, with at least one element per frame.
class EnumerableFrameActionEx {
 public:
  static constexpr float frameHandleTime = 0.0133333345875144f;  // time budget per frame, in seconds

  template <class S, class F>
  static Routine EnumerableFrameActionCo(S enumerable, F handler, Callback<void()> endAction) {
    double start = Clock::Real();
    for (auto&& item : enumerable) {
      handler(item);
      if (Clock::TimeScale() * (Clock::Real() - start) > frameHandleTime) {
        co_await NextFrame();
        start = Clock::Real();
      }
    }
    endAction();
  }
  template <class S, class F>
  static Running AttachEnumerableFrameAction(Ref<Component> behaviour, S enumerable, F handler,
                                             Callback<void()> endAction) {
    return behaviour->StartRoutine(
        EnumerableFrameActionCo(std::move(enumerable), std::move(handler), std::move(endAction)));
  }
};
