#include "engine/core/Pages.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace engine {

// The smallest area that is returned to the system, in bytes. Smaller ones aren't worth a system call, because the
// allocator soon reuses them.
constexpr size_t MinReleasedBytes = 256 << 10;

void DiscardPages(void* from, size_t bytes) {
  if (bytes < MinReleasedBytes) return;
  const uintptr_t page = getpagesize(), start = reinterpret_cast<uintptr_t>(from);
  const uintptr_t first = (start + page - 1) / page * page, end = (start + bytes) / page * page;
  madvise(reinterpret_cast<void*>(first), end - first, MADV_DONTNEED);
}

void DiscardZeros(void* from, size_t bytes) {
  auto* at = static_cast<char*>(from);
  for (; bytes >= MinReleasedBytes; at += MinReleasedBytes, bytes -= MinReleasedBytes)
    if (std::all_of(at, at + MinReleasedBytes, [](char one) { return one == 0; })) DiscardPages(at, MinReleasedBytes);
}

void TrimHeap() { malloc_trim(0); }

}  // namespace engine
