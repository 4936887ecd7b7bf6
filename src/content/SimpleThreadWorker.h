#pragma once

/// A thread of its own for one piece of work. The callback comes on the main thread and learns whether it went well.
class SimpleThreadWorker {
 public:
  static Shared<SimpleThreadWorker> StartWork(std::function<void()> action, Callback<void(bool)> callback);
};
