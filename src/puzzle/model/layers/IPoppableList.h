#pragma once
#include <bit>

#include "puzzle/model/layers/IPoppable.h"

/// A stack of at most one layer a kind. A walk goes from the top down and sees what is added or removed meanwhile.
class IPoppableList {
 public:
  static constexpr int TOTAL_POPPABLE_TYPE_COUNT = 23;

  bool Contains(PopableElementType type) const { return Find(type); }
  IPoppable* Find(PopableElementType type) const { return _mList[SlotOf(type)]; }
  IPoppable* InSlot(int slot) const { return slot >= 0 && slot < TOTAL_POPPABLE_TYPE_COUNT ? _mList[slot] : nullptr; }
  /// The first taken slot from this one on; the number of slots when there is none.
  int NextSlot(int slot) const { return std::countr_zero((_taken >> slot << slot) | 1u << TOTAL_POPPABLE_TYPE_COUNT); }
  /// False for none, and when the slot is taken.
  bool Add(IPoppable* item = nullptr);
  /// Fills the empty slots only.
  void AddRange(const IPoppableList& toAddSet);
  /// Empties the slot of the item's kind, whoever lies there.
  void Remove(const IPoppable* item = nullptr);
  void Clear();
  /// Top first.
  std::vector<IPoppable*> Layers() const;

  /// For scripts, which may keep it: one pass over the layers that lay there when it was made, top first.
  class Enumerator {
   public:
    explicit Enumerator(const IPoppableList& list);

    bool MoveNext();
    /// None before the first and behind the last.
    PROPERTY Ref<IPoppable> Current() const;
    void Reset() { _index = -1; }
    void Dispose() {}

   private:
    std::vector<Ref<IPoppable>> _layers;
    int _index = -1;
  };
  Enumerator GetEnumerator() const { return Enumerator(*this); }

  template <class Test>
  bool IsAllElementsSatisfied(Test pred) const {
    for (IPoppable* layer : *this)
      if (!pred(*layer)) return false;
    return true;
  }
  /// The same for scripts.
  bool IsAllElementsSatisfied(const Callback<bool(IPoppable*)>& pred) const;

  template <class List>
  struct Iterator {
    IPoppable* operator*() const { return list->_mList[slot]; }
    void operator++() { slot = list->NextSlot(slot + 1); }
    bool operator!=(const Iterator& other) const { return slot != other.slot; }
    const List* list;
    int slot;
  };
  Iterator<IPoppableList> begin() const { return {this, NextSlot(0)}; }
  Iterator<IPoppableList> end() const { return {this, TOTAL_POPPABLE_TYPE_COUNT}; }

 private:
  std::array<IPoppable*, TOTAL_POPPABLE_TYPE_COUNT> _mList{};
  uint32_t _taken = 0;  // a bit a slot: most stacks hold one layer, and are asked every frame
};

/// One pass from the top down over two stacks as they are now. In a slot that both fill, the first stack goes first.
class TwoSetPoppableList {
 public:
  explicit TwoSetPoppableList(const IPoppableList* fistList = nullptr, const IPoppableList* secondList = nullptr);
  /// None after the last.
  IPoppable* MoveNext();

 private:
  IPoppableList _first;
  IPoppableList _second;
  int _firstSlot = 0;
  int _secondSlot = 0;
};

class PoppableInfluenceManager {
 public:
  static void DoInfluence(PuzzleBlockInstance& block, InfluenceParam influPara);
};
