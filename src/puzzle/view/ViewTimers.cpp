#include "puzzle/view/ViewTimers.h"

#include "framework/timers/FrameLogicTimer.h"

void ViewTimers::After(Ref<Component> view, float seconds, Callback<void()> action) {
  FrameLogicTimer::Instance()->StartTimer(seconds, UnlessStopped(view, std::move(action)));
}

Callback<void()> ViewTimers::UnlessStopped(Ref<Component> view, Callback<void()> action) {
  return [this, view, use = _generation, action] {
    if (view && use == _generation) action();
  };
}
