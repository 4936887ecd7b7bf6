#pragma once
#include <algorithm>
#include <functional>

namespace engine {

/// A stable sort: equal items keep their order, so the same list always has the same result. Doesn't allocate if the
/// list is already sorted.
template <class List, class Less = std::less<>>
void SortStable(List& list, Less less = {}) {
  if (std::is_sorted(list.begin(), list.end(), less)) return;
  std::stable_sort(list.begin(), list.end(), less);
}

}  // namespace engine
