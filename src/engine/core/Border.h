#pragma once
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class Tracked;

/// The error that is being handled, in words. Made inside a catch block.
struct CaughtError {
  explicit CaughtError(std::string_view where);
  std::string name;    // its class
  std::string reason;  // its own text
  std::string stack;   // what a script was doing, and where it was caught
};

/// Logs the error that is being handled and raises it on Application::Errors. Only inside a catch block.
void ReportError(std::string_view where);

/// "UIRoot/Badge", or what kind of thing it is, for logs.
std::string ObjectText(const Tracked* object);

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
