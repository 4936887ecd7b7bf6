#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/Border.h"
#include "engine/core/Tracked.h"

namespace engine {

/// The components of one kind that are on, in the order in which they became so.
template <class T>
class Actives {
 public:
  void Add(T& one) { _list.push_back(&one); }
  void Remove(T& one) { *std::ranges::find(_list, &one) = nullptr; }
  /// They may come and go meanwhile; who comes takes part from the next time on.
  template <class F>
  void Each(const char* name, F step) {
    for (size_t at = 0, end = _list.size(); at < end; ++at)
      if (T* one = _list[at]; one && !IsDestroyed(*one)) WithBorder(name, [&] { step(*one); });
    std::erase(_list, nullptr);
  }

 private:
  /// It leaves only when the next frame begins.
  static bool IsDestroyed(const T& one) {
    if constexpr (std::is_base_of_v<Tracked, T>) return one.Forgotten();
    return false;
  }

  std::vector<T*> _list;  // gaps where somebody has left
};

}  // namespace engine
