#pragma once

/// False when the list holds it already.
template <class T>
bool AddOnce(std::vector<T>& list, const T& value) {
  if (std::ranges::find(list, value) != list.end()) return false;
  list.push_back(value);
  return true;
}

/// An item's holding or totals; none when the list has no entry for it.
template <class List>
auto* FindItem(List& list, int itemId) {
  auto found = std::ranges::find(list, itemId, &List::value_type::itemId);
  return found == list.end() ? nullptr : &*found;
}

/// The same, made when absent.
template <class T>
T& EnsureItem(std::vector<T>& list, int itemId) {
  T* found = FindItem(list, itemId);
  return found ? *found : list.emplace_back(T::Zero(itemId));
}

/// Stops at the ends of int's range.
inline int SaturatedSum(int64_t a, int64_t b) {
  return static_cast<int>(std::clamp<int64_t>(a + b, INT32_MIN, INT32_MAX));
}

/// What he holds of something, after a change. A damaged record may tell of less than nothing, or of all there can be.
inline int HeldAfter(int held, int change) { return std::max(SaturatedSum(std::max(held, 0), change), 0); }
