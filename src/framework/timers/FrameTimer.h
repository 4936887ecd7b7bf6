#pragma once
#include "framework/Singleton.h"
#include "framework/timers/FrameTimerWorkerComp.h"

namespace MarlowFramework {

/// One-shot timers that use game time. If a timer has a host, its action is not called after the host was destroyed. If
/// executeNowWithZeroDelay is true and `seconds` is 0 or less, the action is called immediately, and no timer is
/// created.
class FrameTimer : public Singleton<FrameTimer> {
 public:
  static int Start(float seconds, engine::Callback<void()> action);
  /// `obj` is ignored: the action is called even if that component was destroyed.
  static int Start(Ref<Component> obj, float seconds, engine::Callback<void()> action);

  int StartTimer(float seconds, engine::Callback<void()> action);
  int StartTimer(float seconds, bool executeNowWithZeroDelay, engine::Callback<void()> action);
  int StartTimer(Ref<Component> host, float seconds, engine::Callback<void()> action,
                 bool executeNowWithZeroDelay = false);
  int StartTimerWithoutHost(float seconds, engine::Callback<void()> action, bool executeNowWithZeroDelay = false);
  void StopTimer(int timerId);
  void ClearALL();

 protected:
  void OnFrame() override;

 private:
  int StartTimerInternal(bool hasHost, Ref<Component> host, float seconds, engine::Callback<void()> action,
                         bool executeNowWithZeroDelay);

  FrameTimerWorkerComp _worker;
};

class FrameTimerExtensions {
 public:
  /// Starts a timer that does nothing once `host` is destroyed.
  static int AttachTimer(Ref<Component> host, float seconds, engine::Callback<void()> action,
                         bool executeNowWithZeroDelay = false);
};

}  // namespace MarlowFramework
