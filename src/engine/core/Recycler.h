#pragma once
#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

/// Memory for the small things that come and go while the game only shows itself: callbacks, tweens, the steps of a
/// walk. The main thread keeps a limited number of ended blocks for the next of their size.
struct Recycler {
  static void* Take(size_t bytes);
  static void Give(void* block, size_t bytes);
  /// Fills up the spares, of which a new scene has kept many for good.
  static void Stock();
};

template <class T>
struct Recycling {
  static_assert(alignof(T) <= alignof(std::max_align_t));
  using value_type = T;
  Recycling() = default;
  template <class U>
  Recycling(const Recycling<U>&) {}
  T* allocate(size_t count) { return static_cast<T*>(Recycler::Take(count * sizeof(T))); }
  void deallocate(T* block, size_t count) { Recycler::Give(block, count * sizeof(T)); }
  bool operator==(const Recycling&) const = default;
};

template <class T>
using RecycledList = std::vector<T, Recycling<T>>;

template <class T, class... A>
std::shared_ptr<T> MakeRecycled(A&&... arguments) {
  return std::allocate_shared<T>(Recycling<T>(), std::forward<A>(arguments)...);
}

}  // namespace engine
