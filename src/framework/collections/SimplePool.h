#pragma once
#include <deque>

#include "engine/core/Log.h"
#include "framework/collections/ListUtility.h"

/// Base class of the items in a SimplePool. Set isUsed to false to return the item to the pool.
struct ISimplePoolItem {
  bool isUsed = false;
};

/// Reuses items. If all items are in use, the pool doubles in size. Pointers to items stay valid.
template <class T>
class SimplePool {
 public:
  explicit SimplePool(int capacity) { FillItems(0, std::max(capacity, _minCapacity)); }

  T* Get() {
    int index = ListUtility::Find(_list, [](const T& item) { return !item.isUsed; });
    if (index < 0) {
      index = static_cast<int>(_list.size());
      FillItems(index, index * 2);
      Log::Info("SimplePool extend capacity to {0}", index * 2);
    }
    _list[index].isUsed = true;
    return &_list[index];
  }

 private:
  static constexpr int _minCapacity = 4;
  void FillItems(int start, int capacity) {
    for (int index = start; index < capacity; ++index) _list.emplace_back().isUsed = false;
  }

  std::deque<T> _list;
};
