#pragma once

namespace engine {

/// Lists all classes and enumerations of the program. Comes first in main; the type scanner writes it.
void RegisterTypes();

}  // namespace engine
