#include "engine/core/Border.h"

#include <cxxabi.h>
#include <dlfcn.h>

#include "engine/core/Application.h"
#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/core/types/TypeInfo.h"
#include "engine/script/ScriptFunction.h"

namespace engine {
namespace {

std::string Demangle(const char* name) {
  char* readable = abi::__cxa_demangle(name, nullptr, nullptr, nullptr);
  std::string text = readable ? readable : name;
  free(readable);
  return text;
}

/// Returns the name of a function, such as "Panel::OnCount", or an empty text if the program has no symbol for it.
/// `operation` points to a pointer to a member function. The first bytes of that pointer are the function's address.
std::string OperationName(const void* operation) {
  if (!operation) return {};
  const void* address = *static_cast<const void* const*>(operation);
  Dl_info info;
  if (!dladdr(address, &info) || info.dli_saddr != address) return {};
  std::string text = Demangle(info.dli_sname);
  // Cut off the parameter list. It can contain nested parentheses, so count them from the end.
  size_t end = text.rfind(')');
  for (int depth = 0; end != std::string::npos && end > 0; --end) {
    depth += text[end] == ')' ? 1 : text[end] == '(' ? -1 : 0;
    if (depth == 0) break;
  }
  return text.substr(0, end);
}

}  // namespace

CaughtError::CaughtError(std::string_view where) {
  const std::type_info* type = abi::__cxa_current_exception_type();
  name = type ? Demangle(type->name()) : "unknown";
  if (name.starts_with("engine::")) name.erase(0, 8);
  try {
    if (type) throw;
  } catch (const ScriptError& error) {
    reason = error.what();
    stack = error.Trace() + "\n";
  } catch (const std::exception& error) {
    reason = error.what();
  } catch (...) {
  }
  stack.append("in ").append(where);
}

void ReportCurrentException(std::string_view where) {
  CaughtError error(where);
  Log::Write(LogKind::Exception, error.name + ": " + error.reason, error.stack);
  if (!Application::OnMainThread()) {
    Application::Post([error] { Application::Errors.Raise(error.name, error.reason, error.stack); });
    return;
  }
  static bool raising = false;  // prevents recursion: if a listener throws, that exception is only logged
  if (std::exchange(raising, true)) return;
  Application::Errors.Raise(error.name, error.reason, error.stack);
  raising = false;
}

std::string ObjectText(const Tracked* object) {
  if (auto* component = dynamic_cast<const Component*>(object)) object = component->Object().Get();
  if (auto* one = dynamic_cast<const SceneObject*>(object)) return one->Path();
  return object ? Types::Get(typeid(*object)).name : "nothing";
}

std::string CallbackText(const std::type_info& type, const void* operation, const Tracked* object) {
  std::string text = OperationName(operation);
  // Lambdas and virtual functions have no symbol. Use their type instead, which at least contains the name of the
  // class.
  if (text.empty()) {
    text = Demangle(type.name());
    size_t member = text.find("::*)");
    if (member != std::string::npos) text = text.substr(0, member).substr(text.rfind('(', member) + 1);
  }
  for (size_t at; (at = text.find("::")) != std::string::npos;) text.replace(at, 2, ".");
  return object ? text + " of " + ObjectText(object) : text;
}

}  // namespace engine
