#pragma once
#include <vector>

namespace engine {

/// Returns the memory of a range to the system. Whole pages in the range then read as zeros. Ranges below 256 KB are
/// left alone.
void DiscardPages(void* from, size_t bytes);
/// Returns the memory of those parts of a range that only contain zeros. This helps because pages can take memory even
/// if they were only read.
void DiscardZeros(void* from, size_t bytes);

/// Returns freed heap memory to the system, which the allocator would otherwise keep. Takes 1 to 2 ms. Can be called on
/// any thread.
void TrimHeap();
/// Lets a worker thread run TrimHeap(). If there is no worker thread yet, the first one that starts does this. Doesn't
/// allocate memory.
void TrimHeapSoon();

/// Frees a large list and returns its memory to the system. A plain vector isn't enough: the allocator may have put it
/// inside the heap, and then keeps its pages.
template <class T>
void GiveBack(std::vector<T>& list) {
  DiscardPages(list.data(), list.size() * sizeof(T));
  list = std::vector<T>();
}

}  // namespace engine
