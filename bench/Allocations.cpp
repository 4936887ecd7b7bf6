#include "Allocations.h"

#include <cstdlib>
#include <new>

namespace {

thread_local int64_t count = 0;

}  // namespace

int64_t Allocations() { return count; }

#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)  // sanitizers have their own new and delete
#include <sanitizer/allocator_interface.h>

static const int installed = __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++count; },
                                                                       [](const volatile void*) {});
#else

static void* Allocate(size_t size, size_t align) {
  ++count;
  void* memory =
      align > alignof(std::max_align_t) ? aligned_alloc(align, (size + align - 1) / align * align) : malloc(size);
  if (!memory) throw std::bad_alloc();
  return memory;
}

void* operator new(size_t size) { return Allocate(size, 1); }
void* operator new(size_t size, std::align_val_t align) { return Allocate(size, static_cast<size_t>(align)); }
void* operator new(size_t size, const std::nothrow_t&) noexcept {
  return Allocate(size, 1);
}  // used by std::stable_sort
void operator delete(void* memory) noexcept { free(memory); }
void operator delete(void* memory, size_t) noexcept { free(memory); }
void operator delete(void* memory, std::align_val_t) noexcept { free(memory); }
void operator delete(void* memory, size_t, std::align_val_t) noexcept { free(memory); }
#endif
