#pragma once
#include "engine/script/AnyText.h"

namespace MarlowFramework {

class GameDebug {
 public:
  static void Log(const AnyText& log);
  static void Log(const std::string& author, const std::string& module, const std::string& func, const AnyText& value);
  static void LogWithTrace(const AnyText& log);
  /// Logs in every build, not only in an editor.
  static void LogInEditor(const AnyText& log);
  static void LogError(const AnyText& log);
  static void LogErrorWithContext(const AnyText& log, Ref<Tracked> context);
  /// Logs in every build, not only in an editor.
  static void LogErrorInEditor(const AnyText& log);
  /// Does nothing.
  static void LogErrorWithDialog(const AnyText& log);
  /// Shows the text for `showTime` seconds, in scenes that have an on-screen log.
  static void LogToScreen(const AnyText& log, float showTime);
  static void LogWarning(const AnyText& log);

  // Assert() and Warning() only log if the condition is false. Assert() also logs the call stack.
  static void Assert(bool cond);
  static void Assert(bool cond, const std::string& log);
  template <class... A>
    requires(sizeof...(A) > 0)
  static void Assert(bool cond, const std::string& format, const A&... args) {
    if (!cond) Assert(cond, Format(format, args...));
  }
  /// Assert() with a format string, for scripts.
  static void Assert(bool cond, const std::string& format, const AnyText& first, const AnyText& second = {},
                     const AnyText& third = {}, const AnyText& fourth = {});
  /// Has no effect, because LogErrorWithDialog() does nothing.
  static void AssertWithDialog(bool cond, const std::string& log, bool needTrace);
  /// Logs the warning if `cond` is false.
  static void Warning(bool cond, const std::string& log);

  /// Adds colour tags and the prefix "FYI!!!" to the message.
  static std::string WrapBuildLog(const AnyText& msg, const std::string& color);
  /// Logs the text with blue colour tags and the prefix "FYI!!!".
  static void LogWrap(const AnyText& msg);
  /// Logs a warning, with yellow colour tags and the prefix "FYI!!!".
  static void LogWarningWrap(const AnyText& msg);
  /// Logs an error, with green colour tags and the prefix "FYI!!!".
  static void LogErrorWrap(const AnyText& msg);
};

}  // namespace MarlowFramework

class Logger {
 public:
  static void CLog(const AnyText& log);
  static void WLog(const AnyText& log);
  static void ELog(const AnyText& log);
};
