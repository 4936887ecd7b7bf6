#pragma once
#include "engine/core/time/Waits.h"

namespace engine {

class RoutineHost;
class RunningRoutine;

/// A started routine. Who waits for it gets its error; if nobody does, the border.
class Running : public Operation {
 public:
  Running() = default;  // ended
  /// Runs the first step. Whoever starts it so runs the others; components have StartRoutine, other clocks have a
  /// RoutineRunner.
  explicit Running(Routine routine, RoutineClock* clock = nullptr);
  /// Its current step runs on to the next wait; for others it has ended at once.
  void Stop() const;
  /// The next step, when its clock says that the wait is over. Without a clock, waits for time are always over.
  void Step() const;
  /// None when it has ended.
  const Wait* Waiting() const;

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

/// The routines of one component: they end with it.
class RoutineHost {
 public:
  RoutineHost() = default;
  RoutineHost(const RoutineHost&) : RoutineHost() {}  // a copy starts afresh
  RoutineHost& operator=(const RoutineHost&) { return *this; }
  ~RoutineHost() { StopAll(); }
  Running Start(Routine routine);
  void StopAll();

 private:
  friend class RunningRoutine;
  RunningRoutine* _first = nullptr;
};

/// Routines that share a clock, stepped in order of starting. Dropping it frees them.
class RoutineRunner {
 public:
  explicit RoutineRunner(RoutineClock& clock) : _clock(clock) {}
  RoutineRunner(const RoutineRunner&) = delete;
  ~RoutineRunner() { Clear(); }
  Running Start(Routine routine, RoutineHost* host = nullptr);
  /// Those that are started meanwhile take part from the next step on.
  void Step();
  void Clear();
  int Count() const;

 private:
  RoutineClock& _clock;
  std::shared_ptr<std::vector<Running>> _list = std::make_shared<std::vector<Running>>();
};

}  // namespace engine
