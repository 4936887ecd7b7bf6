#pragma once
#include <cstddef>

namespace engine::script {

/// Memory for the script machine, as Lua asks for it. Scripts make small things by the thousand and drop them again, so
/// those of one size share blocks, and a free one is the next to be used.
void* Resize(void*, void* place, size_t before, size_t after);

}  // namespace engine::script
