#pragma once
#include <string>

#include "engine/core/Callback.h"

namespace engine {

/// The crash-report service. It also takes every error that reached a border, as an uncaught one. What comes before it
/// is ready is kept and handed over in order. Free on every thread, but for Start.
class CrashReports {
 public:
  /// Checks what the service needs; "Available", or the name of what is wrong, comes in a later frame.
  static void Start(Callback<void(std::string)> status);
  static bool Ready();

  static void SetUserId(const std::string& id);
  static void SetKey(const std::string& key, const std::string& value);
  static void Log(const std::string& line);
  /// One error; the stack text may be empty.
  static void Record(const std::string& name, const std::string& reason, const std::string& stack);

  /// The application's own calls: errors are heard from its start on.
  static void Listen();
  static void End();
};

}  // namespace engine
