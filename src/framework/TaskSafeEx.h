#pragma once
#include "engine/core/time/Task.h"

class TaskSafeEx {
 public:
  /// Runs a task and ignores its result and its exceptions.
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
