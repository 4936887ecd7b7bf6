#pragma once
#include <fmt/core.h>

#include "engine/core/Callback.h"

namespace engine {

enum class LogKind : uint8_t { Error, Warning, Info, Exception };

/// The log for developers. Can be used on any thread. The text is only formatted if it will be written, so pass the
/// values as arguments: Log::Info("{} of {}", count, name). A text without arguments is not formatted, so it can
/// contain braces.
class Log {
 public:
  /// Raised for every line, with its text, stack trace and kind. Lines of other threads are raised in the next frame.
  [[clang::no_destroy]] static constinit inline Listeners<void(const std::string&, const std::string&, LogKind)> Lines;

  static void Info(std::string_view text) { Write(LogKind::Info, text); }
  static void Warning(std::string_view text) { Write(LogKind::Warning, text); }
  static void Error(std::string_view text) { Write(LogKind::Error, text); }
  /// Logs the exception that is being handled, and where it was caught. Call this inside a catch block.
  static void Exception(std::string_view where);

  template <class... A>
    requires(sizeof...(A) > 0)
  static void Info(fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Info)) Write(LogKind::Info, fmt::vformat(text, fmt::make_format_args(values...)));
  }
  template <class... A>
    requires(sizeof...(A) > 0)
  static void Warning(fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Warning)) Write(LogKind::Warning, fmt::vformat(text, fmt::make_format_args(values...)));
  }
  template <class... A>
    requires(sizeof...(A) > 0)
  static void Error(fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Error)) Write(LogKind::Error, fmt::vformat(text, fmt::make_format_args(values...)));
  }
  /// Logs a line about an object: "UIRoot/Badge: …". Only for the main thread.
  template <class... A>
  static void Info(Ref<const Tracked> object, fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Info)) Write(LogKind::Info, About(object, fmt::vformat(text, fmt::make_format_args(values...))));
  }
  template <class... A>
  static void Warning(Ref<const Tracked> object, fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Warning))
      Write(LogKind::Warning, About(object, fmt::vformat(text, fmt::make_format_args(values...))));
  }
  template <class... A>
  static void Error(Ref<const Tracked> object, fmt::format_string<const A&...> text, const A&... values) {
    if (On(LogKind::Error)) Write(LogKind::Error, About(object, fmt::vformat(text, fmt::make_format_args(values...))));
  }

  /// Turns the log on or off. While it is off, only ErrorAlways() writes.
  static void Switch(bool on);
  static bool On(LogKind kind);
  /// Sets which kinds are written: Error (only errors), Warning (errors and warnings) or Info (everything). Exceptions
  /// are written with each of these settings.
  static void SetMinimumKind(LogKind kind);
  /// Logs an error even if the log is off.
  static void ErrorAlways(std::string_view text);
  static void Write(LogKind kind, std::string_view text, std::string_view stack = {});

  /// Raises the event `Lines` for each line that other threads have written since the last frame. Called once per
  /// frame.
  static void DeliverThreadLines();

 private:
  static std::string About(Ref<const Tracked> object, std::string_view text);
};

}  // namespace engine
