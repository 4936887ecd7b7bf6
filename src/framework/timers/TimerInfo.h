#pragma once
#include "engine/core/Tracked.h"

namespace engine {
class Animator;
}

/// One named timer. It measures game time, or real time since the start, or counts updates, or waits for an animator.
class TimerInfo {
 public:
  TimerInfo(std::string pName, float pDuration, int pCount, Callback<void()> pOnComplete,
            Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner,
            bool p_isLogic);

  /// One step. An error of a callback is reported, and the timer goes on as if there had been none.
  void Update();
  void Cancel();
  void Pause();
  void Resume();

  double GetWorldTime() const;
  double GetFireTime() const;
  float GetTimeDelta() const;
  float GetTimeElapsed() const;
  float GetTimeRemaining() const;
  float GetRatioComplete() const;
  float GetRatioRemaining() const;
  bool isOwnerDestroyed() const;
  bool isLoopCountFinish() const;
  /// Cancels the timer when the animator can never end.
  bool isAnimatorOver();
  PROPERTY bool IsPaused() const { return _TimeElapsedBeforePause.has_value(); }
  PROPERTY bool IsCancelled() const { return _TimeElapsedBeforeCancel.has_value(); }
  PROPERTY bool UseLoopCount() const { return Count > 0; }
  PROPERTY bool IsDone() const { return IsCompleted || IsCancelled() || isOwnerDestroyed() || isLoopCountFinish(); }

  std::string Name;
  float Duration;
  int Count;  // cycles; 0: no limit
  bool IsLooped;
  bool IsCompleted = false;
  bool UsesRealTime;
  int frameDelay = 0;  // updates left until it fires; 0: time decides
  Ref<Animator> animator;
  bool isWithGamePause = false;  // kept for the scripts

 private:
  bool ShouldFire();
  bool IsDue() const;
  void Fire();

  Callback<void()> _OnComplete;
  Callback<void(float)> _OnUpdate;
  double _StartTime;
  double _LastUpdateTime;
  std::optional<float> _TimeElapsedBeforeCancel;
  std::optional<float> _TimeElapsedBeforePause;
  int _LoopCount = 0;
  Ref<Tracked> _AutoDestroyOwner;
  bool _HasAutoDestroyOwner;
};
