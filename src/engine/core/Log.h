#pragma once
#include <fmt/core.h>

#include "engine/core/Callback.h"

namespace engine {

enum class LogKind : uint8_t { Error, Warning, Info, Exception };

/// What the program tells its developers. Free on every thread. Arguments are put into the text only while the log is
/// on, so pass values: Log::Info("{} of {}", count, name). A text without arguments is taken as it stands.
class Log {
 public:
  /// Text, stack text, kind. Lines from other threads arrive in the next frame.
  [[clang::no_destroy]] static constinit inline Listeners<void(const std::string&, const std::string&, LogKind)> Lines;

  static void Info(std::string_view text) { Write(LogKind::Info, text); }
  static void Warning(std::string_view text) { Write(LogKind::Warning, text); }
  static void Error(std::string_view text) { Write(LogKind::Error, text); }
  /// An error that was caught, with the place it came from. Only inside a catch block.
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
  /// The same about an object, whose name is added. On the main thread.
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

  /// Off: nothing is written or sent for the rest of the run. A test turns it on again.
  static void Switch(bool on);
  static bool On(LogKind kind);
  /// The least that is written: errors, then warnings, then all. Caught errors always are.
  static void SetLeast(LogKind kind);
  /// An error line that is written and sent even while the log is off.
  static void Insist(std::string_view text);
  static void Write(LogKind kind, std::string_view text, std::string_view stack = {});

  /// Hands over what other threads have written; the frame calls it.
  static void Deliver();

 private:
  static std::string About(Ref<const Tracked> object, std::string_view text);
};

}  // namespace engine
