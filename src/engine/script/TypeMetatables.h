#pragma once
#include "engine/core/types/TypeInfo.h"

struct lua_State;

namespace engine::script {

/// The Lua metatables of one C++ type. They are created when a script gets the first value of this type.
struct TypeMetatables {
  const TypeInfo& type;
  int plain, withDestructor;  // registry indexes of the two metatables; `withDestructor` also has "__gc"
};
TypeMetatables& MetatablesOf(const TypeInfo& type);

/// Sets the metatable of the item on top of the stack. If `withDestructor` is true, Lua calls the item's destructor.
void SetItemMetatable(lua_State* thread, const TypeMetatables& metatables, bool withDestructor);

/// Adds metamethods to the metatable on top of the stack, by their names, such as "__eq". The functions have no
/// upvalues.
void AddMetamethods(lua_State* thread, std::initializer_list<std::pair<const char*, int (*)(lua_State*)>> events);

}  // namespace engine::script
