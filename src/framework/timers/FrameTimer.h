#pragma once
#include "framework/Singleton.h"
#include "framework/timers/FrameTimerWorkerComp.h"

namespace MarlowFramework {

/// One-shot timers on game time. A timer with a host does nothing once the host is destroyed. With
/// executeNowWithZeroDelay an action without delay runs inside the call and there is no timer to stop.
class FrameTimer : public Singleton<FrameTimer> {
 public:
  static int Start(float seconds, engine::Callback<void()> action);
  /// The component is not made its host.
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
  /// A timer whose host is the component itself.
  static int AttachTimer(Ref<Component> host, float seconds, engine::Callback<void()> action,
                         bool executeNowWithZeroDelay = false);
};

}  // namespace MarlowFramework
