#pragma once

/// Returns true if there are at least `count` indexes, and the first `count` of them are valid in a list with `size`
/// entries.
inline bool IndexesFit(const std::vector<int>& indexes, size_t count, size_t size) {
  return indexes.size() >= count &&
         std::ranges::all_of(std::span(indexes).first(count), [size](size_t index) { return index < size; });
}
