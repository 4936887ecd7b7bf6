#pragma once

/// The first `count` indexes are there, and each names an entry of a list of that size.
inline bool IndexesFit(const std::vector<int>& indexes, size_t count, size_t size) {
  return indexes.size() >= count &&
         std::ranges::all_of(std::span(indexes).first(count), [size](size_t index) { return index < size; });
}
