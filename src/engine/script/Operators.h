// The operators + - * / and == for C++ values in scripts.
#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// Adds + - * / to the metatable on top of the stack, if the type is a record that contains only numbers.
void AddArithmetic(lua_State* thread, const TypeInfo& type);
/// Returns true if two values have the same content. Returns false for types whose content can't be compared.
bool AreEqual(const TypeInfo& type, void* a, void* b);

}  // namespace engine::script
