#include "content/scripts/KnownFunctions.h"

#include "engine/script/Scripts.h"

namespace Tessel::Lua {

ScriptFunction KnownFunctions::Find(std::string_view dotted) {
  if (const ScriptFunction* known = _found.Find(dotted)) return *known;
  auto function = ScriptGlobal<ScriptFunction>(dotted);
  if (function) _found.Set(std::string(dotted), function);
  return function;
}

ScriptFunction KnownFunctions::GetOrThrow(std::string_view dotted) {
  ScriptFunction function = Find(dotted);
  if (!function) throw ScriptError("no script has defined " + std::string(dotted));
  return function;
}

}  // namespace Tessel::Lua
