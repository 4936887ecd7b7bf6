#pragma once

/// Runs one long job on a worker thread. The callback is called on the main thread. Its parameter is false if the job
/// has thrown.
class SimpleThreadWorker {
 public:
  static void StartWork(std::function<void()> action, Callback<void(bool)> callback);
};
