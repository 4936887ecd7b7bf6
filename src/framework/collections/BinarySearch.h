#pragma once

/// Returns the index of the first element that satisfies `pred`, or -1. All elements after it must satisfy `pred`, too.
template <class List, class Test>
int BSFirstSatisfied(const List& array, Test pred) {
  auto found = std::ranges::partition_point(array, [&](const auto& element) { return !pred(element); });
  return found == array.end() ? -1 : static_cast<int>(found - array.begin());
}
