#pragma once
#include <initializer_list>
#include <vector>

#include "engine/core/Table.h"

namespace engine {

/// A set in the order of a Table: by insertion, and a freed place is taken by the next new item. Adding or removing
/// while it is walked throws. To scripts it is a table whose values are true.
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
  /// False when it is there already.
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
  Marks _marks;  // the only member: descriptions take the set for it
};

}  // namespace engine
