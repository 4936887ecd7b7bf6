#pragma once
#include "engine/script/Parts.h"

namespace engine::script {

/// Adds to the metatable on top what scripts can do with values of a type.
void AddMembers(lua_State* thread, const TypeInfo& type);

void AddEntries(lua_State* thread, const TypeInfo& type);  // of a list or table

/// The globals' way to the members that need no object: a table that stands for the class. Where C++ expects a text it
/// passes as the class's name.
void PushClass(lua_State* thread, const TypeInfo& type);
/// None for anything but such a table.
const TypeInfo* ClassAt(lua_State* thread, int place);

/// Adds the searches of scene objects to their functions, on top.
void AddSearches(lua_State* thread, const TypeInfo& type);

}  // namespace engine::script
