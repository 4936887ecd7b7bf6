#pragma once
#include "engine/core/time/Waits.h"

namespace engine {

class RoutineHost;
class RunningRoutine;

/// A routine that has been started. If it throws, the routines that wait for it get the exception. If no routine waits
/// for it, the exception is logged.
class Running : public Awaitable {
 public:
  Running() = default;  // no routine; Done() returns true
  /// Starts the routine and runs its first step. The caller must then call Step() in every frame.
  /// Component::StartRoutine() and RoutineRunner do this automatically.
  explicit Running(Routine routine, RoutineClock* clock = nullptr);
  /// Stops the routine. Done() returns true from now on. If the routine stops itself, it still runs until its next
  /// wait.
  void Stop() const;
  /// Continues the routine if its clock says that its wait is over. Without a clock, waits for a time are over
  /// immediately.
  void Step() const;
  /// Returns what the routine is waiting for, or null if it has ended.
  const Wait* CurrentWait() const;

  friend bool operator==(const Running& a, const Running& b) { return a._state == b._state; }

 private:
  friend class RoutineRunner;
  friend struct UntilEnded;
  explicit Running(std::shared_ptr<RunningRoutine> routine);
  RunningRoutine* At() const;
};

struct UntilEnded : Wait {
  explicit UntilEnded(const Running& running);
  ~UntilEnded() override;
  bool Ready() override;
  bool await_ready() { return Ready(); }
  void await_resume();

 private:
  Running _running;
};
inline UntilEnded operator co_await(const Running& running) { return UntilEnded(running); }

/// The routines that a component has started. They are stopped when the component is destroyed.
class RoutineHost {
 public:
  RoutineHost() = default;
  RoutineHost(const RoutineHost&) : RoutineHost() {}  // a copy has no routines
  RoutineHost& operator=(const RoutineHost&) { return *this; }
  ~RoutineHost() { StopAll(); }
  Running Start(Routine routine);
  void StopAll();

 private:
  friend class RunningRoutine;
  RunningRoutine* _first = nullptr;
};

/// Runs routines that have the same clock, in the order in which they were started. The destructor stops them.
class RoutineRunner {
 public:
  explicit RoutineRunner(RoutineClock& clock) : _clock(clock) {}
  RoutineRunner(const RoutineRunner&) = delete;
  ~RoutineRunner() { StopAll(); }
  Running Start(Routine routine, RoutineHost* host = nullptr);
  /// Continues all routines whose waits are over. Routines that are started during this call continue in the next one.
  void Step();
  void StopAll();
  int Count() const;

 private:
  RoutineClock& _clock;
  std::shared_ptr<std::vector<Running>> _list = std::make_shared<std::vector<Running>>();
};

}  // namespace engine
