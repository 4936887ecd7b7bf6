#pragma once
#include "engine/core/Tracked.h"

namespace engine {
class Animator;
}

/// A named timer. It waits for game time, for real time, for a number of updates, or for the end of an animation.
class TimerInfo {
 public:
  TimerInfo(std::string pName, float pDuration, int pCount, Callback<void()> pOnComplete,
            Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner,
            bool p_isLogic);

  /// Advances the timer. If a callback throws, the error is reported and the timer continues normally.
  void Update();
  void Cancel();
  void Pause();
  void Resume();

  /// Returns game time, or real time if UsesRealTime is true.
  double GetWorldTime() const;
  double GetFireTime() const;
  float GetTimeDelta() const;
  float GetTimeElapsed() const;
  float GetTimeRemaining() const;
  float GetRatioComplete() const;
  float GetRatioRemaining() const;
  bool isOwnerDestroyed() const;
  bool isLoopCountFinish() const;
  /// Returns true if the animation has ended. Cancels the timer if the animator was destroyed or is inactive, because
  /// the animation would never end.
  bool isAnimatorOver();
  PROPERTY bool IsPaused() const { return _TimeElapsedBeforePause.has_value(); }
  PROPERTY bool IsCancelled() const { return _TimeElapsedBeforeCancel.has_value(); }
  PROPERTY bool UseLoopCount() const { return Count > 0; }
  PROPERTY bool IsDone() const { return IsCompleted || IsCancelled() || isOwnerDestroyed() || isLoopCountFinish(); }

  std::string Name;
  float Duration;
  int Count;  // number of cycles; 0: no limit
  bool IsLooped;
  bool IsCompleted = false;
  bool UsesRealTime;
  int frameDelay = 0;  // remaining updates until the timer fires; 0: the timer uses time
  Ref<Animator> animator;
  bool isWithGamePause = false;  // has no effect, but scripts can set it

 private:
  bool TickAndCheckDue();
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
