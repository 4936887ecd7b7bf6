#include "framework/GameDebug.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include "engine/core/Log.h"
#include "framework/ScreenLogShow.h"

namespace MarlowFramework {

/// One line a call, the innermost first.
static std::string CallStack() {
  constexpr int Most = 64, Own = 2;  // this function and who asks it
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

void GameDebug::Log(const std::string& log) { Log::Info(log); }

void GameDebug::Log(double log) { Log(ToText(log)); }

void GameDebug::Log(const std::string& author, const std::string& module, const std::string& func,
                    const std::string& value) {
  Log::Info("##{0}## [{1}.{2}] {3}", author, module, func, value);
}

void GameDebug::LogWithTrace(const std::string& log) { Log::Info("{0}\n{1}", log, CallStack()); }

void GameDebug::LogInEditor(const std::string& log) { Log::Info(log); }

void GameDebug::LogError(const std::string& log) { Log::Error(log); }

void GameDebug::LogError(double log) { LogError(ToText(log)); }

void GameDebug::LogErrorWithContext(const std::string& log, Ref<Tracked> context) { Log::Error(context, "{0}", log); }

void GameDebug::LogErrorInEditor(const std::string& log) { Log::Error(log); }

void GameDebug::LogErrorWithDialog(const std::string&) {}

void GameDebug::LogToScreen(const std::string& log, float showTime) { ScreenLogShow::AddShowLog(log, showTime); }

void GameDebug::LogWarning(const std::string& log) { Log::Warning(log); }

void GameDebug::LogWarning(double log) { LogWarning(ToText(log)); }

void GameDebug::Assert(bool cond) {
  if (!cond) Log::Error(CallStack());
}

void GameDebug::Assert(bool cond, const std::string& log) {
  if (cond) return;
  Log::Error(log);
  Log::Error(CallStack());
}

void GameDebug::AssertWithDialog(bool cond, const std::string& log, bool needTrace) {
  if (!cond) LogErrorWithDialog(needTrace ? log + CallStack() : log);
}

void GameDebug::Warning(bool cond, const std::string& log) {
  if (!cond) Log::Warning(log);
}

std::string GameDebug::WrapBuildLog(const std::string& msg, const std::string& color) {
  return "<color=" + color + ">FYI!!! " + msg + "</color>";
}

void GameDebug::LogWrap(const std::string& msg) { Log::Info(WrapBuildLog(msg, "#00EEFFFF")); }

void GameDebug::LogWarningWrap(const std::string& msg) { Log::Warning(WrapBuildLog(msg, "#EEEE00FF")); }

void GameDebug::LogErrorWrap(const std::string& msg) { Log::Error(WrapBuildLog(msg, "#03E00FFF")); }

}  // namespace MarlowFramework

void Logger::CLog(const std::string& log) { Log::Info(log); }

void Logger::WLog(const std::string& log) { Log::Warning(log); }

void Logger::ELog(const std::string& log) { Log::Error(log); }
