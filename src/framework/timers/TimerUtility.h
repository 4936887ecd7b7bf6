#pragma once
#include "framework/Singleton.h"
#include "framework/timers/TimerInfo.h"

/// Timers with names, in two sets: "visual" timers are updated every frame, "logic" timers when scripts call
/// UpdateLogic(). A new timer is ignored if its name is already in use.
class TimerUtility : public MarlowFramework::Singleton<TimerUtility> {
 public:
  void Add(Shared<TimerInfo> pTimer, bool isLogic);
  /// Returns pName, even if that name is already in use. If pDuration is 0 or less, calls the callback immediately and
  /// returns an empty string.
  std::string AddDelay(const std::string& pName, float pDuration, Callback<void()> pOnComplete,
                       Ref<Tracked> pAutoDestroyOwner = {});
  void AddDelayLogic(const std::string& pName, float pDuration, Callback<void()> pOnComplete,
                     Ref<Tracked> pAutoDestroyOwner = {});
  /// Calls the callback in the next update of the visual timers.
  void AddNextFrame(Callback<void()> pCallBack, Ref<Tracked> pAutoDestroyOwner = {});

  void LuaAdd(const std::string& pName, float pDuration, int pCount, Callback<void()> pOnComplete,
              Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner);
  /// Adds a logic timer. `isWithGamePause` has no effect.
  void LuaAddLogic(const std::string& pName, float pDuration, int pCount, Callback<void()> pOnComplete,
                   Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner,
                   bool isWithGamePause);
  /// Calls the callback after some updates of the logic timers: in the next update if `frame` is 0, in the update after
  /// that if `frame` is 1, and so on.
  void LuaAddFrameLogic(const std::string& pName, int frame, int pCount, Callback<void()> pOnComplete,
                        Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime,
                        Ref<Tracked> pAutoDestroyOwner, bool isWithGamePause);
  /// Calls the callback when the animator's current state has ended.
  void LuaAddAnimatorOver(const std::string& pName, Ref<Animator> animator, Callback<void()> pOnComplete,
                          Ref<Tracked> pAutoDestroyOwner);

  // The functions below look for the name in both sets of timers.
  void Cancel(const std::string& pName);
  /// Returns false for a timer that was added after the last update.
  bool IsTimerExist(const std::string& pName) const;
  void Pause(const std::string& pName);
  void Resume(const std::string& pName);

  void CancelAllTimers();
  void CancelAllLogicTimers();
  void UpdateLogic();

  /// Name of the timer whose pOnComplete was called last.
  static inline std::string sCurrentTimerName;

 protected:
  void OnFrame() override;

 private:
  using TimerList = std::vector<Shared<TimerInfo>>;
  struct TimerSet {
    TimerList running;  // in the order in which they were added
    TimerList waiting;  // join `running` in the next update
  };
  static TimerInfo* Find(const TimerList& list, const std::string& name);
  static void Update(TimerSet& set);
  static void CancelAll(TimerSet& set);

  TimerSet _visual;
  TimerSet _logic;
};
