#pragma once
#include <algorithm>
#include <functional>

namespace engine {

/// The only sort: equals keep their order, so the same list always gives the same result. What is in order already
/// costs no memory.
template <class List, class Less = std::less<>>
void SortStable(List& list, Less less = {}) {
  if (std::is_sorted(list.begin(), list.end(), less)) return;
  std::stable_sort(list.begin(), list.end(), less);
}

}  // namespace engine
