#pragma once
#include "framework/Singleton.h"
#include "framework/timers/TimerInfo.h"

/// Timers that go by name, in two sets: the visual one moves with every frame, the logic one when the scripts say so.
/// A name that is taken keeps its timer, and the new one is ignored.
class TimerUtility : public MarlowFramework::Singleton<TimerUtility> {
 public:
  void Add(Shared<TimerInfo> pTimer, bool isLogic);
  /// The name, also when it was taken; an empty text when there was no delay and the callback ran inside the call.
  std::string AddDelay(const std::string& pName, float pDuration, Callback<void()> pOnComplete,
                       Ref<Tracked> pAutoDestroyOwner = {});
  void AddDelayLogic(const std::string& pName, float pDuration, Callback<void()> pOnComplete,
                     Ref<Tracked> pAutoDestroyOwner = {});
  /// Comes in the next update of the visual set.
  void AddNextFrame(Callback<void()> pCallBack, Ref<Tracked> pAutoDestroyOwner = {});

  void LuaAdd(const std::string& pName, float pDuration, int pCount, Callback<void()> pOnComplete,
              Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner);
  void LuaAddLogic(const std::string& pName, float pDuration, int pCount, Callback<void()> pOnComplete,
                   Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime, Ref<Tracked> pAutoDestroyOwner,
                   bool isWithGamePause);
  /// Fires after that many further updates of the logic set.
  void LuaAddFrameLogic(const std::string& pName, int frame, int pCount, Callback<void()> pOnComplete,
                        Callback<void(float)> pOnUpdate, bool pIsLooped, bool pUsesRealTime,
                        Ref<Tracked> pAutoDestroyOwner, bool isWithGamePause);
  /// Fires when the animator's current state has ended.
  void LuaAddAnimatorOver(const std::string& pName, Ref<Animator> animator, Callback<void()> pOnComplete,
                          Ref<Tracked> pAutoDestroyOwner);

  // By name, in both sets.
  void Cancel(const std::string& pName);
  bool IsTimerExist(const std::string& pName) const;
  void Pause(const std::string& pName);
  void Resume(const std::string& pName);

  void CancelAllTimers();
  void CancelAllLogicTimers();
  void UpdateLogic();

  static inline std::string sCurrentTimerName;  // whose completion callback runs or ran last

 protected:
  void OnFrame() override;

 private:
  using TimerList = std::vector<Shared<TimerInfo>>;
  struct TimerSet {
    TimerList running;  // in order of admission
    TimerList waiting;  // for the next update
  };
  static TimerInfo* Find(const TimerList& list, const std::string& name);
  static void Update(TimerSet& set);
  static void CancelAll(TimerSet& set);

  TimerSet _visual;
  TimerSet _logic;
};
