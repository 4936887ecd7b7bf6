#pragma once
#include <bit>

#include "puzzle/model/layers/IPoppable.h"

/// The layers of a cell or of a piece, from top to bottom, with at most one layer of each type. Each type has its own
/// slot. Loops see layers that are added or removed during the loop.
class IPoppableList {
 public:
  static constexpr int TOTAL_POPPABLE_TYPE_COUNT = 23;

  bool Contains(PopableElementType type) const { return Find(type); }
  IPoppable* Find(PopableElementType type) const { return _mList[SlotOf(type)]; }
  IPoppable* LayerInSlot(int slot) const {
    return slot >= 0 && slot < TOTAL_POPPABLE_TYPE_COUNT ? _mList[slot] : nullptr;
  }
  /// Returns the first occupied slot, starting with `slot` itself. Returns TOTAL_POPPABLE_TYPE_COUNT if there is none.
  int FirstOccupiedSlotFrom(int slot) const {
    return std::countr_zero((_occupiedSlots >> slot << slot) | 1u << TOTAL_POPPABLE_TYPE_COUNT);
  }
  /// Adds a layer. Returns false if `item` is null or the slot of the layer is occupied.
  bool Add(IPoppable* item = nullptr);
  /// Copies the layers of `toAddSet` whose slots are empty in this list.
  void AddRange(const IPoppableList& toAddSet);
  /// Removes the layer that has the same type as `item`, even if it is another object than `item`.
  void Remove(const IPoppable* item = nullptr);
  void Clear();
  /// Returns the layers from top to bottom.
  std::vector<IPoppable*> Layers() const;

  /// Iterator for scripts, from top to bottom. It goes through a copy of the list, so later changes of the list don't
  /// affect it.
  class Enumerator {
   public:
    explicit Enumerator(const IPoppableList& list);

    bool MoveNext();
    /// Returns null before the first layer and after the last one.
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
  /// For scripts: returns true if `pred` is true for every layer.
  bool IsAllElementsSatisfied(const Callback<bool(IPoppable*)>& pred) const;

  template <class List>
  struct Iterator {
    IPoppable* operator*() const { return list->_mList[slot]; }
    void operator++() { slot = list->FirstOccupiedSlotFrom(slot + 1); }
    bool operator!=(const Iterator& other) const { return slot != other.slot; }
    const List* list;
    int slot;
  };
  Iterator<IPoppableList> begin() const { return {this, FirstOccupiedSlotFrom(0)}; }
  Iterator<IPoppableList> end() const { return {this, TOTAL_POPPABLE_TYPE_COUNT}; }

 private:
  std::array<IPoppable*, TOTAL_POPPABLE_TYPE_COUNT> _mList{};
  /// One bit per occupied slot. This makes loops fast: most lists contain only one layer, and they are checked in every
  /// frame.
  uint32_t _occupiedSlots = 0;
};

/// Loops once over copies of two lists of layers, from top to bottom. If both have a layer in the same slot, the layer
/// of the first list comes first.
class TwoSetPoppableList {
 public:
  explicit TwoSetPoppableList(const IPoppableList* fistList = nullptr, const IPoppableList* secondList = nullptr);
  /// Returns the next layer, or null after the last one.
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
