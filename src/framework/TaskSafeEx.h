#pragma once
#include "engine/core/time/Task.h"

class TaskSafeEx {
 public:
  /// For work whose outcome does not matter, a failure included.
  template <class T>
  static void FireAndForget(Task<T> task) {
    Forget(std::move(task));
  }

 private:
  template <class T>
  static Task<> Forget(Task<T> task) {
    try {
      co_await std::move(task);
    } catch (...) {
    }
  }
};
