#pragma once
#include <vector>

namespace engine {

/// The whole pages in there read as zeros from now on, and take no memory.
void DiscardPages(void* from, size_t bytes);
/// The same for those that hold nothing but zeros: on some systems even reading one takes memory.
void DiscardZeros(void* from, size_t bytes);

/// Or the system would never see what was freed inside the heap. It takes a millisecond or two; free on every thread.
void TrimHeap();
/// The same on a worker, once there is one. To ask takes no memory.
void TrimHeapSoon();

/// Frees a list that may be large. The allocator serves even large ones from the holes that a scene has left in its
/// heap, and would keep their pages.
template <class T>
void GiveBack(std::vector<T>& list) {
  DiscardPages(list.data(), list.size() * sizeof(T));
  list = std::vector<T>();
}

}  // namespace engine
