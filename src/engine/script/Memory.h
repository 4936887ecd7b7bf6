#pragma once
#include <cstddef>

namespace engine::script {

/// The allocator of the Lua state, with the signature that Lua needs. Scripts create and free thousands of small
/// objects, so each small size has its own pool of blocks and a free list.
void* Reallocate(void*, void* place, size_t before, size_t after);

}  // namespace engine::script
