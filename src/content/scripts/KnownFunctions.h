#pragma once
#include "engine/script/ScriptFunction.h"
#include "framework/SimpleSingleton.h"

namespace Tessel::Lua {

/// The global script functions that code calls, each looked for until it is found and kept from then on.
class KnownFunctions : public SimpleSingleton<KnownFunctions> {
 public:
  /// None while no script has defined it.
  ScriptFunction Find(std::string_view dotted);
  /// An error then.
  ScriptFunction Demand(std::string_view dotted);

 private:
  Table<std::string, ScriptFunction> _found;
};

}  // namespace Tessel::Lua
