#include "framework/GameDebug.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include "engine/core/Log.h"
#include "framework/ScreenLogShow.h"

namespace MarlowFramework {

/// Returns one line per call, the innermost call first.
static std::string CallStack() {
  constexpr int Most = 64, Own = 1;  // Own: innermost calls to leave out, which is only CallStack() itself
  void* calls[Most];
  int count = backtrace(calls, Most);
  std::string text;
  for (int call = Own; call < count; ++call) {
    Dl_info place;
    const char* name = dladdr(calls[call], &place) ? place.dli_sname : nullptr;
    std::unique_ptr<char, decltype(&free)> readable(
        name ? abi::__cxa_demangle(name, nullptr, nullptr, nullptr) : nullptr, &free);
    text += readable ? readable.get() : name ? name : fmt::format("{}", calls[call]);
    text += '\n';
  }
  return text;
}

void GameDebug::Log(const AnyText& log) { Log::Info(log.Text()); }

void GameDebug::Log(const std::string& author, const std::string& module, const std::string& func,
                    const AnyText& value) {
  Log::Info("##{0}## [{1}.{2}] {3}", author, module, func, value.Text());
}

void GameDebug::LogWithTrace(const AnyText& log) { Log::Info("{0}\n{1}", log.Text(), CallStack()); }

void GameDebug::LogInEditor(const AnyText& log) { Log::Info(log.Text()); }

void GameDebug::LogError(const AnyText& log) { Log::Error(log.Text()); }

void GameDebug::LogErrorWithContext(const AnyText& log, Ref<Tracked> context) {
  Log::Error(context, "{0}", log.Text());
}

void GameDebug::LogErrorInEditor(const AnyText& log) { Log::Error(log.Text()); }

void GameDebug::LogErrorWithDialog(const AnyText&) {}

void GameDebug::LogToScreen(const AnyText& log, float showTime) { ScreenLogShow::AddShowLog(log.Text(), showTime); }

void GameDebug::LogWarning(const AnyText& log) { Log::Warning(log.Text()); }

void GameDebug::Assert(bool cond) {
  if (!cond) Log::Error(CallStack());
}

void GameDebug::Assert(bool cond, const std::string& log) {
  if (cond) return;
  Log::Error(log);
  Log::Error(CallStack());
}

void GameDebug::Assert(bool cond, const std::string& format, const AnyText& first, const AnyText& second,
                       const AnyText& third, const AnyText& fourth) {
  if (!cond) Assert(cond, Format(format, first.Text(), second.Text(), third.Text(), fourth.Text()));
}

void GameDebug::AssertWithDialog(bool cond, const std::string& log, bool needTrace) {
  if (!cond) LogErrorWithDialog(needTrace ? log + CallStack() : log);
}

void GameDebug::Warning(bool cond, const std::string& log) {
  if (!cond) Log::Warning(log);
}

std::string GameDebug::WrapBuildLog(const AnyText& msg, const std::string& color) {
  return "<color=" + color + ">FYI!!! " + msg.Text() + "</color>";
}

void GameDebug::LogWrap(const AnyText& msg) { Log::Info(WrapBuildLog(msg, "#00EEFFFF")); }

void GameDebug::LogWarningWrap(const AnyText& msg) { Log::Warning(WrapBuildLog(msg, "#EEEE00FF")); }

void GameDebug::LogErrorWrap(const AnyText& msg) { Log::Error(WrapBuildLog(msg, "#03E00FFF")); }

}  // namespace MarlowFramework

void Logger::CLog(const AnyText& log) { Log::Info(log.Text()); }

void Logger::WLog(const AnyText& log) { Log::Warning(log.Text()); }

void Logger::ELog(const AnyText& log) { Log::Error(log.Text()); }
