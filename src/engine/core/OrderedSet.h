#pragma once
#include <initializer_list>
#include <vector>

#include "engine/core/Table.h"

namespace engine {

/// A set that keeps the order of insertion, except that a new item takes the place of the item that was removed last.
/// Adding or removing items during a loop over the set throws an exception. In scripts it is a table: the items are its
/// keys, and all values are true.
template <class T>
class OrderedSet {
  using Marks = Table<T, bool>;

 public:
  OrderedSet() = default;
  OrderedSet(std::initializer_list<T> items) { AddAll(items); }

  int Count() const { return _marks.Count(); }
  bool Empty() const { return _marks.Empty(); }
  template <class Q>
  bool Has(const Q& item) const {
    return _marks.Has(item);
  }
  /// Adds an item. Returns false if the set already contains it.
  bool Add(const T& item) { return _marks.Add(item, true); }
  template <class List>
  void AddAll(const List& items) {
    for (const auto& item : items) Add(item);
  }
  template <class Q>
  bool Remove(const Q& item) {
    return _marks.Remove(item);
  }
  void Clear() { _marks.Clear(); }
  std::vector<T> Items() const { return _marks.Keys(); }

  struct Walk {
    typename Marks::template Walk<const Marks, const bool> at;
    const T& operator*() const { return (*at).key; }
    Walk& operator++() {
      ++at;
      return *this;
    }
    bool operator!=(const Walk& end) const { return at != end.at; }
  };
  Walk begin() const { return {_marks.begin()}; }
  Walk end() const { return {_marks.end()}; }

 private:
  /// Must be the only member, because the set's type description (Describe.h) accesses a set as if it was this table.
  Marks _marks;
};

}  // namespace engine
