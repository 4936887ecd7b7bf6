#include "framework/timers/FrameTimer.h"

namespace MarlowFramework {

int FrameTimer::Start(float seconds, engine::Callback<void()> action) {
  return Instance()->StartTimer(seconds, std::move(action));
}

int FrameTimer::Start(Ref<Component>, float seconds, engine::Callback<void()> action) {
  return Start(seconds, std::move(action));
}

int FrameTimer::StartTimer(float seconds, engine::Callback<void()> action) {
  return StartTimerInternal(false, {}, seconds, std::move(action), false);
}

int FrameTimer::StartTimer(float seconds, bool executeNowWithZeroDelay, engine::Callback<void()> action) {
  return StartTimerInternal(false, {}, seconds, std::move(action), executeNowWithZeroDelay);
}

int FrameTimer::StartTimer(Ref<Component> host, float seconds, engine::Callback<void()> action,
                           bool executeNowWithZeroDelay) {
  return StartTimerInternal(true, host, seconds, std::move(action), executeNowWithZeroDelay);
}

int FrameTimer::StartTimerWithoutHost(float seconds, engine::Callback<void()> action, bool executeNowWithZeroDelay) {
  return StartTimerInternal(false, {}, seconds, std::move(action), executeNowWithZeroDelay);
}

void FrameTimer::StopTimer(int timerId) {
  Log::Info("stop timer {0}", timerId);
  _worker.StopTimer(timerId);
}

void FrameTimer::ClearALL() { _worker.ClearAll(); }

void FrameTimer::OnFrame() { _worker.Update(Clock::Delta(), Clock::ExactTime()); }

int FrameTimer::StartTimerInternal(bool hasHost, Ref<Component> host, float seconds, engine::Callback<void()> action,
                                   bool executeNowWithZeroDelay) {
  if (seconds <= 0 && executeNowWithZeroDelay) {
    action();
    return FrameTimerWorkerComp::InvalidTimerIndex;
  }
  return _worker.StartTimer(Clock::ExactTime(), seconds, std::move(action), hasHost, host);
}

int FrameTimerExtensions::AttachTimer(Ref<Component> host, float seconds, engine::Callback<void()> action,
                                      bool executeNowWithZeroDelay) {
  return FrameTimer::Instance()->StartTimer(host, seconds, std::move(action), executeNowWithZeroDelay);
}

}  // namespace MarlowFramework
