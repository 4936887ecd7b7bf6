#pragma once
#include "engine/core/types/TypeInfo.h"

struct lua_State;

namespace engine::script {

/// How a type looks to scripts; made when they first meet one of its values.
struct Face {
  const TypeInfo& type;
  int plain, ending;  // places of its metatables: the second drops the item
};
Face& FaceOf(const TypeInfo& type);

/// Gives the item on top its looks, and an end if it has something to drop.
void Dress(lua_State* thread, const Face& face, bool ending);

/// Adds functions without upvalues to the metatable on top, by the name of their event.
void AddEvents(lua_State* thread, std::initializer_list<std::pair<const char*, int (*)(lua_State*)>> events);

}  // namespace engine::script
