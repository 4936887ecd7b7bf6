#pragma once
#include <string_view>
#include <utility>

namespace engine {

/// Logs the error that is being handled and raises it on Application::Errors. Only inside a catch block.
void ReportError(std::string_view where);

/// Runs a step that the platform starts: an error ends this step only, and the frame goes on.
template <class F>
void WithBorder(std::string_view where, F&& step) {
  try {
    std::forward<F>(step)();
  } catch (...) {
    ReportError(where);
  }
}

}  // namespace engine
