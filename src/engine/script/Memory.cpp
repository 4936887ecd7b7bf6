#include "engine/script/Memory.h"

#include <sanitizer/asan_interface.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <utility>

namespace engine::script {
namespace {

constexpr size_t Step = 16, Largest = 256, BlockSize = 16384;

struct Free {
  Free* next;
};
Free* freed[Largest / Step];  // free lists, one for each size; without a lock, because only the main thread uses Lua

bool IsSmall(size_t size) { return size <= Largest; }
size_t KindOf(size_t size) { return (size - 1) / Step; }
size_t SizeOf(size_t kind) { return (kind + 1) * Step; }

void FreeBlock(void* place, size_t size) {
  if (!IsSmall(size)) return std::free(place);
  const size_t kind = KindOf(size);
  freed[kind] = new (place) Free{freed[kind]};
  ASAN_POISON_MEMORY_REGION(freed[kind] + 1, SizeOf(kind) - sizeof(Free));
}

/// Allocates a block and splits it into pieces of one size. Blocks are never freed, because the Lua state is never
/// closed.
bool RefillFreeList(size_t kind) {
  const size_t size = SizeOf(kind);
  auto* block = static_cast<std::byte*>(std::malloc(BlockSize));
  if (!block) return false;
  for (size_t at = BlockSize / size; at-- > 0;) FreeBlock(block + at * size, size);
  return true;
}

void* AllocateBlock(size_t size) {
  if (!IsSmall(size)) return std::malloc(size);
  const size_t kind = KindOf(size);
  if (!freed[kind] && !RefillFreeList(kind)) return nullptr;
  Free* place = std::exchange(freed[kind], freed[kind]->next);
  ASAN_UNPOISON_MEMORY_REGION(place, SizeOf(kind));
  return place;
}

}  // namespace

void* Reallocate(void*, void* place, size_t before, size_t after) {
  if (!place)
    return after ? AllocateBlock(after) : nullptr;  // for new memory, Lua passes a type in `before`, not a size
  if (!after) {
    FreeBlock(place, before);
    return nullptr;
  }
  if (!IsSmall(before) && !IsSmall(after)) return std::realloc(place, after);
  if (IsSmall(before) && IsSmall(after) && KindOf(before) == KindOf(after)) return place;
  void* moved = AllocateBlock(after);
  if (!moved) return nullptr;
  std::memcpy(moved, place, std::min(before, after));
  FreeBlock(place, before);
  return moved;
}

}  // namespace engine::script
