#pragma once
#include <thread>

#include "engine/core/time/Task.h"

namespace engine {

/// Threads for jobs that would hold up the frame. Jobs overlap in any order; a job uses only what is free on every
/// thread.
class Workers {
 public:
  /// The task of f's result, which is there in a later frame.
  template <class F>
  static auto Run(F f) -> Task<std::invoke_result_t<F&>> {
    auto job = std::make_shared<JobOf<F>>(std::move(f));
    Add(job);
    return job->answer.Task();
  }
  /// Finishes what has been asked for and joins the threads.
  static void End();

 private:
  struct Job {
    virtual ~Job() = default;
    virtual void Work() = 0;     // on a worker
    virtual void Deliver() = 0;  // on the main thread
  };
  template <class F>
  struct JobOf : Job {
    using R = std::invoke_result_t<F&>;
    explicit JobOf(F f) : work(std::move(f)) {}
    void Work() override {
      try {
        if constexpr (std::is_void_v<R>)
          (*work)();
        else
          result.emplace((*work)());
      } catch (...) {
        error = std::current_exception();
      }
      work.reset();  // what it holds ends with it, not a frame later
    }
    void Deliver() override {
      if (error)
        answer.Fail(error);
      else if constexpr (std::is_void_v<R>)
        answer.Give();
      else
        answer.Give(std::move(*result));
    }
    std::optional<F> work;
    std::optional<std::conditional_t<std::is_void_v<R>, bool, R>> result;
    std::exception_ptr error;
    Answer<R> answer;
  };
  struct Pool;
  static Pool& Threads();
  static void Add(std::shared_ptr<Job> job);
};

/// A thread with a name, joined at the latest when this ends. Its error waits for whoever joins it, else it is logged.
class Thread {
 public:
  Thread() = default;
  Thread(std::string name, std::function<void()> work);
  Thread(Thread&& other) = default;
  Thread& operator=(Thread&& other);
  ~Thread();
  /// True until it has been joined.
  bool Started() const { return _thread.joinable(); }
  void Join();

 private:
  std::thread _thread;
  std::shared_ptr<std::exception_ptr> _error;
};

}  // namespace engine
