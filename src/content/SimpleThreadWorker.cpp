#include "content/SimpleThreadWorker.h"

namespace {

Task<> RunOnWorkerThread(std::function<void()> action, Callback<void(bool)> callback) {
  bool succeeded = false;
  try {
    co_await Workers::Run(std::move(action));
    succeeded = true;
  } catch (...) {
    ReportCurrentException("the work of a thread");
  }
  callback(succeeded);
}

}  // namespace

void SimpleThreadWorker::StartWork(std::function<void()> action, Callback<void(bool)> callback) {
  RunOnWorkerThread(std::move(action), std::move(callback));
}
