#pragma once
#include "engine/core/time/Running.h"
#include "framework/SimpleSingleton.h"

/// Waits on the puzzle clock.
struct TesselWaitForSeconds : Seconds {
  explicit TesselWaitForSeconds(float interval) : Seconds(interval) {}
};

/// Names a routine started on the puzzle clock.
struct TesselCoroutineIndex {
  int Number = 0;  // 0: none
};

/// Runs routines on the puzzle clock, so that they move only when the puzzle does. It lives for one level. A wait for
/// seconds means puzzle seconds, one for a condition or for other work is kept, and any other wait means the next tick.
class TesselCoroutine : public SimpleSingleton<TesselCoroutine>, RoutineClock {
 public:
  ~TesselCoroutine() override;
  /// The first step runs inside the call. An error ends the routine and reaches the border.
  TesselCoroutineIndex StartCoroutine(Routine itor);
  /// A running routine is removed at the next tick, one that has not joined yet at once.
  void StopCoroutine(TesselCoroutineIndex index);
  void Update(double currentTime);
  /// Whether it has ended.
  bool ExecuteForOneStep(const Running& routine, double currentTime);
  /// No routine steps again, not even in the tick that is under way.
  void Destroy() override;

 private:
  using RunTable = Table<int, Running>;  // levels replay, so the order of its slots counts
  void PushPendingToList();
  void RemovePendingStop();
  static void Remove(RunTable& list, int number);
  void Begin(Wait& wait) override;
  bool Over(Wait& wait) override;

  RunTable _pendingAddList;
  RunTable _list;
  std::vector<int> _pendingStopList;
  std::vector<int> _finishedList;
  double _currentTime = 0;
  bool _ended = false;
  static inline int _lastNumber = 0;  // through all levels: a pooled view may keep a handle
};
