// What the signs + - * / == mean for the values of C++.
#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// Adds the four operations to the metatable on top, for records that hold nothing but numbers.
void AddArithmetic(lua_State* thread, const TypeInfo& type);
/// Whether two values hold the same. What cannot be looked into differs.
bool AreEqual(const TypeInfo& type, void* a, void* b);

}  // namespace engine::script
