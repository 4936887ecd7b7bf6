#pragma once

namespace engine {

/// Registers all classes and enumerations of the program. Must be called first in main(). The type scanner generates
/// this function during the build.
void RegisterTypes();
/// Adds another name for a type: that of an alias (`using`) inside a class. Only called by generated code.
void AddTypeName(const std::type_info& id, std::string_view name);

}  // namespace engine
