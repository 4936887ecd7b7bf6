#pragma once

/// The first element that passes, where none passes before it and all behind it do; -1 when none does.
template <class List, class Test>
int BSFirstSatisfied(const List& array, Test pred) {
  auto found = std::ranges::partition_point(array, [&](const auto& element) { return !pred(element); });
  return found == array.end() ? -1 : static_cast<int>(found - array.begin());
}
