#pragma once
#include "engine/script/ScriptFunction.h"
#include "framework/SimpleSingleton.h"

namespace Tessel::Lua {

/// Finds the global script functions that C++ code calls, and caches them.
class KnownFunctions : public SimpleSingleton<KnownFunctions> {
 public:
  /// Returns an empty function if no script has defined it yet.
  ScriptFunction Find(std::string_view dotted);
  /// Throws if no script has defined the function yet.
  ScriptFunction GetOrThrow(std::string_view dotted);

 private:
  Table<std::string, ScriptFunction> _found;
};

}  // namespace Tessel::Lua
