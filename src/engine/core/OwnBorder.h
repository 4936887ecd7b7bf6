#pragma once
#include "engine/core/Callback.h"

namespace engine {

/// For the game's own borders, which log and report an error in their own words. A run still has to learn of it.
struct OwnBorder {
  /// As Application::Errors.
  static inline Listeners<void(const std::string&, const std::string&, const std::string&)> Errors;
  /// Inside the catch block, on the main thread.
  static void Note(std::string_view where) {
    CaughtError error(where);
    Errors.Raise(error.name, error.reason, error.stack);
  }
};

}  // namespace engine
