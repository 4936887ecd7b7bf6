#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// Returns a C++ object that implements an interface by calling the functions of a Lua table. Returns the same object
/// for the same table. The object keeps the table alive. If `neverFree` is true, the object is never freed, because C++
/// holds only a plain pointer or a weak handle.
std::shared_ptr<void> StandInFor(lua_State* thread, int table, const TypeInfo& type, bool neverFree);

}  // namespace engine::script
