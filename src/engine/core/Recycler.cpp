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

size_t SizeClassOf(size_t bytes) { return std::bit_width((std::max(bytes, Smallest) - 1) / Smallest); }
bool IsFull(size_t sizeClass) { return freeBlocks[sizeClass].count == MaxFreeBytes / (Smallest << sizeClass); }

}  // namespace

void Recycler::FillPool() {
  for (size_t sizeClass = 0; sizeClass < Sizes; ++sizeClass)
    while (!IsFull(sizeClass)) Free(::operator new(Smallest << sizeClass), Smallest << sizeClass);
}

void* Recycler::Allocate(size_t bytes) {
  const size_t sizeClass = SizeClassOf(bytes);
  if (sizeClass >= Sizes) return ::operator new(bytes);
  if (!Application::OnMainThread() || freeBlocks[sizeClass].count == 0) return ::operator new(Smallest << sizeClass);
  void* block = freeBlocks[sizeClass].blocks[--freeBlocks[sizeClass].count];
  ASAN_UNPOISON_MEMORY_REGION(block, Smallest << sizeClass);
  return block;
}

void Recycler::Free(void* block, size_t bytes) {
  const size_t sizeClass = SizeClassOf(bytes);
  if (sizeClass >= Sizes || !Application::OnMainThread() || IsFull(sizeClass)) return ::operator delete(block);
  ASAN_POISON_MEMORY_REGION(block, Smallest << sizeClass);
  freeBlocks[sizeClass].blocks[freeBlocks[sizeClass].count++] = block;
}

}  // namespace engine
