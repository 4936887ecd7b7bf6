#pragma once
#include "engine/core/Callback.h"

namespace engine {

/// Some code of the game catches exceptions itself and logs them in its own format. It also reports them here, so that
/// automated test runs notice them and fail.
struct CustomErrorBoundary {
  /// Raised with the exception's class name, message and stack trace, like Application::Errors.
  static inline Listeners<void(const std::string&, const std::string&, const std::string&)> Errors;
  /// Reports the exception that is being handled. Call this inside a catch block, on the main thread.
  static void ReportException(std::string_view where) {
    CaughtError error(where);
    Errors.Raise(error.name, error.reason, error.stack);
  }
};

}  // namespace engine
