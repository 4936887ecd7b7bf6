#pragma once
#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

/// A first-in, first-out queue. It reuses its memory, so a queue that is filled and emptied in every frame doesn't
/// allocate. In scripts it is a list that begins with the next item.
template <class T>
class Queue {
 public:
  int Count() const { return static_cast<int>(size()); }
  bool Empty() const { return size() == 0; }
  bool Has(const T& item) const { return std::find(begin(), end(), item) != end(); }
  void Enqueue(T item) { _items.push_back(std::move(item)); }
  /// Peek() and Dequeue() throw if the queue is empty.
  const T& Peek() const { return _items[Next()]; }
  T Dequeue() {
    T item = std::move(_items[Next()]);
    if (++_first * 2 >= _items.size()) _items.erase(_items.begin(), _items.begin() + std::exchange(_first, 0));
    return item;
  }
  void Clear() {
    _first = 0;
    _items.clear();
  }

  // With the functions below, the queue can be used like a list. Index 0 is the next item.
  size_t size() const { return _items.size() - std::min(_first, _items.size()); }
  void resize(size_t count) { _items.resize(_first + count); }
  decltype(auto) operator[](size_t at) { return _items[_first + at]; }
  decltype(auto) operator[](size_t at) const { return _items[_first + at]; }
  auto begin() const { return _items.end() - size(); }
  auto end() const { return _items.end(); }

 private:
  size_t Next() const {
    if (Empty()) throw std::out_of_range("the queue is empty");
    return _first;
  }

  std::vector<T> _items;
  size_t _first = 0;  // index of the next item; the items before it have been dequeued
};

}  // namespace engine
