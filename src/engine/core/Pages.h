#pragma once
#include <cstddef>

namespace engine {

/// Returns the memory of a range to the system. Whole pages in the range then read as zeros. Ranges below 256 KB are
/// left alone.
void DiscardPages(void* from, size_t bytes);
/// Finds the parts of a range that only contain zeros, and returns their memory to the system. This also helps if
/// nothing was ever written there, because reading a page can be enough to allocate its memory.
void DiscardZeros(void* from, size_t bytes);

/// Returns freed heap memory to the system, which the allocator would otherwise keep. Takes 1 to 2 ms. Can be called on
/// any thread.
void TrimHeap();
/// Lets a worker thread run TrimHeap(). If there is no worker thread yet, the first one that starts does this. Doesn't
/// allocate memory.
void TrimHeapSoon();

}  // namespace engine
