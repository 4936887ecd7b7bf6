#include "engine/core/Recycler.h"

#include <sanitizer/asan_interface.h>

#include <bit>

#include "engine/core/Application.h"

namespace engine {
namespace {

constexpr size_t Smallest = 64, Sizes = 4;  // there are blocks of 64, 128, 256 and 512 bytes
constexpr size_t MaxFreeBytes = 32'768;     // limit of free memory for each block size

struct FreeBlocks {
  void* blocks[MaxFreeBytes / Smallest];
  size_t count;
} freeBlocks[Sizes];

size_t ShelfOf(size_t bytes) { return std::bit_width((std::max(bytes, Smallest) - 1) / Smallest); }
bool IsFull(size_t shelf) { return freeBlocks[shelf].count == MaxFreeBytes / (Smallest << shelf); }

}  // namespace

void Recycler::FillPool() {
  for (size_t shelf = 0; shelf < Sizes; ++shelf)
    while (!IsFull(shelf)) Free(::operator new(Smallest << shelf), Smallest << shelf);
}

void* Recycler::Allocate(size_t bytes) {
  const size_t shelf = ShelfOf(bytes);
  if (shelf >= Sizes) return ::operator new(bytes);
  if (!Application::OnMainThread() || freeBlocks[shelf].count == 0) return ::operator new(Smallest << shelf);
  void* block = freeBlocks[shelf].blocks[--freeBlocks[shelf].count];
  ASAN_UNPOISON_MEMORY_REGION(block, Smallest << shelf);
  return block;
}

void Recycler::Free(void* block, size_t bytes) {
  const size_t shelf = ShelfOf(bytes);
  if (shelf >= Sizes || !Application::OnMainThread() || IsFull(shelf)) return ::operator delete(block);
  ASAN_POISON_MEMORY_REGION(block, Smallest << shelf);
  freeBlocks[shelf].blocks[freeBlocks[shelf].count++] = block;
}

}  // namespace engine
