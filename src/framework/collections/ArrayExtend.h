#pragma once
#include "framework/collections/ListUtility.h"

class ArrayExtend {
 public:
  template <class L>
  static bool IsNullOrEmpty(const L& array) {
    return array.size() == 0;
  }
  /// Sets all elements to `value`. A list that is shorter than `length` grows to that length.
  template <class T>
  static void SetAll(std::vector<T>& list, const T& value, int length) {
    list.assign(std::max<int>(length, list.size()), T(value));
  }
  /// Returns the index of the first largest element, or -1 if the list is empty.
  template <class L>
  static int FindMaxValueIndex(const L& array) {
    auto highest = std::max_element(array.begin(), array.end());
    return highest == array.end() ? -1 : static_cast<int>(highest - array.begin());
  }
  template <class L, class T>
  static int Find(const L& array, const T& element) {
    return FindIndex(array, [&](const auto& item) { return item == element; });
  }
  template <class L, class P>
  static int FindIndex(const L& array, P pred) {
    return ListUtility::Find(array, pred);
  }
  /// Returns the array with exactly `length` elements. New elements are created with constructFunc().
  template <class T, class F>
  static std::vector<T> SetLength(std::vector<T> array, int length, F constructFunc) {
    if (length < 0) throw std::invalid_argument("a list cannot have fewer than no elements");
    if (length < static_cast<int>(array.size())) array.erase(array.begin() + length, array.end());
    array.reserve(length);
    while (static_cast<int>(array.size()) < length) array.push_back(constructFunc());
    return array;
  }
  template <class T>
  static std::vector<T> SetLength(std::vector<T> array, int length) {
    return SetLength(std::move(array), length, [] { return T{}; });
  }
};
