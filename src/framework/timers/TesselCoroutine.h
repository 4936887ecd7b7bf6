#pragma once
#include "engine/core/time/Running.h"
#include "framework/SimpleSingleton.h"

/// Waits in puzzle time.
struct TesselWaitForSeconds : Seconds {
  explicit TesselWaitForSeconds(float interval) : Seconds(interval) {}
};

/// Handle of a coroutine that TesselCoroutine runs.
struct TesselCoroutineIndex {
  int Number = 0;  // 0: no coroutine
};

/// Runs coroutines in puzzle time, so that they pause when the puzzle does. The instance exists for one level.
/// `Seconds` waits in puzzle time. Waits for a condition or for another coroutine work as usual. All other waits end in
/// the next tick.
class TesselCoroutine : public SimpleSingleton<TesselCoroutine>, RoutineClock {
 public:
  ~TesselCoroutine() override;
  /// Starts a coroutine and runs it until its first wait. If the coroutine throws, it ends and the error is reported.
  TesselCoroutineIndex StartCoroutine(Routine itor);
  /// Stops a running coroutine in the next tick. A coroutine that hasn't had a tick yet is stopped immediately.
  void StopCoroutine(TesselCoroutineIndex index);
  void Update(double currentTime);
  /// Returns true if the coroutine has ended.
  bool ExecuteForOneStep(const Running& routine, double currentTime);
  /// After this, no coroutine continues, not even in the current tick.
  void Destroy() override;

 private:
  /// The order of iteration affects replays, so don't use another container.
  using RunTable = Table<int, Running>;
  void PushPendingToList();
  /// Stops the coroutines for which StopCoroutine() was called.
  void RemovePendingStop();
  static void Remove(RunTable& list, int number);
  void StartTiming(Wait& wait) override;
  bool IsOver(Wait& wait) override;

  RunTable _pendingAddList;
  RunTable _list;
  std::vector<int> _pendingStopList;
  std::vector<int> _finishedList;
  double _currentTime = 0;
  bool _ended = false;
  /// This counter is never reset, because a pooled view may still have a handle from an earlier level.
  static inline int _lastNumber = 0;
};
