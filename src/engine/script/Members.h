#pragma once
#include "engine/script/Parts.h"

namespace engine::script {

/// Adds access to the members of a type to the metatable on top of the stack.
void AddMembers(lua_State* thread, const TypeInfo& type);

void AddContainerMetamethods(lua_State* thread, const TypeInfo& type);  // for lists and tables

/// Pushes the table that represents a class in scripts. It contains the static members, and calling it creates an
/// object. Where C++ expects a text, this table is passed as the name of the class.
void PushClass(lua_State* thread, const TypeInfo& type);
/// Returns the class whose table is at this stack index, or null if the value is not the table of a class.
const TypeInfo* ClassAt(lua_State* thread, int place);

/// Adds the component searches, such as object:Get(Class), to the table of functions on top of the stack, if the type
/// is SceneObject.
void AddSceneObjectSearches(lua_State* thread, const TypeInfo& type);

}  // namespace engine::script
