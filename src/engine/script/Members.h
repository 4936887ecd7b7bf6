#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// Adds to the metatable on top what scripts can do with values of a type.
void AddMembers(lua_State* thread, const TypeInfo& type);

/// The globals' way to the members that need no object: a table that stands for the class.
void PushClass(lua_State* thread, const TypeInfo& type);

}  // namespace engine::script
