#include "engine/script/Memory.h"

#include <gtest/gtest.h>

#include <random>

namespace {

/// A block of memory in which all bytes have the same value, `mark`. If another block overlaps it, some bytes have
/// another value.
struct Thing {
  unsigned char* place = nullptr;
  size_t size = 0;

  void ResizeAndCheck(size_t newSize, unsigned char mark) {
    place = static_cast<unsigned char*>(engine::script::Reallocate(nullptr, place, size, newSize));
    ASSERT_EQ(reinterpret_cast<uintptr_t>(place) % alignof(std::max_align_t), 0u);
    ASSERT_EQ(std::count(place, place + std::min(size, newSize), mark), std::min(size, newSize));
    std::fill_n(place, newSize, mark);
    size = newSize;
  }
};

TEST(ScriptMemory, BlocksKeepContentWhenResized) {
  std::vector<Thing> things(250);
  std::mt19937 luck(7);
  for (int step = 0; step < 20'000 && !HasFatalFailure(); ++step) {
    const size_t at = luck() % things.size(), size = luck() % 3 == 0 ? 0 : luck() % 600;
    things[at].ResizeAndCheck(size, static_cast<unsigned char>(at));
  }
  for (size_t at = 0; at < things.size(); ++at) things[at].ResizeAndCheck(0, static_cast<unsigned char>(at));
}

}  // namespace
