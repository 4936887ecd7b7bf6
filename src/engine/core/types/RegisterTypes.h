#pragma once

namespace engine {

/// Lists all classes and enumerations of the program. Comes first in main; the type scanner writes it.
void RegisterTypes();
/// Written by it too: a further name, by which another class calls a type.
void AddTypeName(const std::type_info& id, std::string_view name);

}  // namespace engine
