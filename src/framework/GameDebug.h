#pragma once
#include "engine/files/Text.h"

namespace MarlowFramework {

/// The game's log, for code and scripts.
class GameDebug {
 public:
  static void Log(const std::string& log);
  static void Log(double log);
  static void Log(const std::string& author, const std::string& module, const std::string& func,
                  const std::string& value);
  static void LogWithTrace(const std::string& log);
  static void LogInEditor(const std::string& log);
  static void LogError(const std::string& log);
  static void LogError(double log);
  static void LogErrorWithContext(const std::string& log, Ref<Tracked> context);
  static void LogErrorInEditor(const std::string& log);
  static void LogErrorWithDialog(const std::string& log);
  /// Shows it for some seconds, in scenes that have an on-screen log.
  static void LogToScreen(const std::string& log, float showTime);
  static void LogWarning(const std::string& log);
  static void LogWarning(double log);

  // These write only when the condition does not hold, the asserts with the call stack.
  static void Assert(bool cond);
  static void Assert(bool cond, const std::string& log);
  template <class... A>
    requires(sizeof...(A) > 0)
  static void Assert(bool cond, const std::string& format, const A&... args) {
    if (!cond) Assert(cond, Format(format, args...));
  }
  static void AssertWithDialog(bool cond, const std::string& log, bool needTrace);
  static void Warning(bool cond, const std::string& log);

  static std::string WrapBuildLog(const std::string& msg, const std::string& color);
  static void LogWrap(const std::string& msg);
  static void LogWarningWrap(const std::string& msg);
  static void LogErrorWrap(const std::string& msg);
};

}  // namespace MarlowFramework

class Logger {
 public:
  static void CLog(const std::string& log);
  static void WLog(const std::string& log);
  static void ELog(const std::string& log);
};
