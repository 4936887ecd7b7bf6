#include "engine/core/Border.h"

#include <cxxabi.h>

#include "engine/core/Application.h"
#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/core/TypeInfo.h"
#include "engine/script/ScriptFunction.h"

namespace engine {
namespace {

std::string Readable(const char* name) {
  char* readable = abi::__cxa_demangle(name, nullptr, nullptr, nullptr);
  std::string text = readable ? readable : name;
  free(readable);
  return text;
}

}  // namespace

CaughtError::CaughtError(std::string_view where) {
  const std::type_info* type = abi::__cxa_current_exception_type();
  name = type ? Readable(type->name()) : "unknown";
  if (name.starts_with("engine::")) name.erase(0, 8);
  try {
    throw;
  } catch (const ScriptError& error) {
    reason = error.what();
    stack = error.Trace() + "\n";
  } catch (const std::exception& error) {
    reason = error.what();
  } catch (...) {
  }
  stack.append("in ").append(where);
}

void ReportError(std::string_view where) {
  CaughtError error(where);
  Log::Write(LogKind::Exception, error.name + ": " + error.reason, error.stack);
  if (!Application::OnMainThread()) {
    Application::Post([error] { Application::Errors.Raise(error.name, error.reason, error.stack); });
    return;
  }
  static bool raising = false;  // a listener's own error is only logged
  if (std::exchange(raising, true)) return;
  Application::Errors.Raise(error.name, error.reason, error.stack);
  raising = false;
}

std::string ObjectText(const Tracked* object) {
  if (auto* component = dynamic_cast<const Component*>(object)) object = component->Object().Get();
  if (auto* one = dynamic_cast<const SceneObject*>(object)) return one->Path();
  return object ? Types::Get(typeid(*object)).name : "nothing";
}

std::string CallbackText(const std::type_info& type, const Tracked*) { return Readable(type.name()); }

}  // namespace engine
