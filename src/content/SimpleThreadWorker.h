#pragma once

/// A thread for one long piece of work. The callback comes on the main thread and learns whether it went well.
class SimpleThreadWorker {
 public:
  static void StartWork(std::function<void()> action, Callback<void(bool)> callback);
};
