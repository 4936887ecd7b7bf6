#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// The object of an interface that a script's table stands for: the same one for the same table. It keeps the table and
/// lives as long as C++ holds it, or for good where C++ takes no hold.
std::shared_ptr<void> StandInFor(lua_State* thread, int table, const TypeInfo& type, bool forGood);

}  // namespace engine::script
