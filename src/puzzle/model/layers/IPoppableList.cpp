/*
 * Keeps layers in slots ordered from top to bottom and walks through them. The array and the bit
 * mask describe the same slots, so every change must update both. DoInfluence merges the layers of
 * a cell and of its piece with TwoSetPoppableList, and hands the influence down from one to the
 * next.
 */
#include "puzzle/model/layers/IPoppableList.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

bool IPoppableList::Add(IPoppable* item) {
  if (!item) return false;
  int slot = SlotOf(item->PopableType());
  if (_mList[slot]) return false;
  _mList[slot] = item;
  _occupiedSlots |= 1u << slot;
  return true;
}

void IPoppableList::AddRange(const IPoppableList& toAddSet) {
  // Handles the slots that are occupied there but empty here, one per pass: `missing &= missing -
  // 1` clears the lowest set bit. With slots 3 and 8 there and 3 here, only 8 is copied.
  for (uint32_t missing = toAddSet._occupiedSlots & ~_occupiedSlots; missing; missing &= missing - 1) {
    int slot = std::countr_zero(missing);
    _mList[slot] = toAddSet._mList[slot];
  }
  _occupiedSlots |= toAddSet._occupiedSlots;
}

void IPoppableList::Remove(const IPoppable* item) {
  if (!item) return;
  int slot = SlotOf(item->PopableType());
  _mList[slot] = nullptr;
  _occupiedSlots &= ~(1u << slot);
}

void IPoppableList::Clear() { *this = {}; }

std::vector<IPoppable*> IPoppableList::Layers() const {
  std::vector<IPoppable*> layers;
  for (IPoppable* layer : *this) layers.push_back(layer);
  return layers;
}

bool IPoppableList::IsAllElementsSatisfied(const Callback<bool(IPoppable*)>& pred) const {
  return IsAllElementsSatisfied([&pred](IPoppable& layer) { return pred(&layer); });
}

IPoppableList::Enumerator::Enumerator(const IPoppableList& list) {
  for (IPoppable* layer : list) _layers.emplace_back(layer);
}

bool IPoppableList::Enumerator::MoveNext() {
  // Stops at the size, so further calls after the end keep returning false and Current() stays
  // null.
  _index = std::min<int>(_index + 1, std::ssize(_layers));
  return _index < std::ssize(_layers);
}

Ref<IPoppable> IPoppableList::Enumerator::Current() const {
  return _index >= 0 && _index < std::ssize(_layers) ? _layers[_index] : nullptr;
}

TwoSetPoppableList::TwoSetPoppableList(const IPoppableList* fistList, const IPoppableList* secondList) {
  if (fistList) _first = *fistList;
  if (secondList) _second = *secondList;
}

IPoppable* TwoSetPoppableList::MoveNext() {
  _firstSlot = _first.FirstOccupiedSlotFrom(_firstSlot);
  _secondSlot = _second.FirstOccupiedSlotFrom(_secondSlot);
  // The strict comparison lets the first list win a tie. With slots 3 and 20 in the first list and
  // 3 and 8 in the second, the order is 3 (first), 3 (second), 8, 20.
  if (_secondSlot < _firstSlot) return _second.LayerInSlot(_secondSlot++);
  return _firstSlot < IPoppableList::TOTAL_POPPABLE_TYPE_COUNT ? _first.LayerInSlot(_firstSlot++) : nullptr;
}

void PoppableInfluenceManager::DoInfluence(PuzzleBlockInstance& block, InfluenceParam influPara) {
  TwoSetPoppableList layers(&block.PuzzleStatuses, block.StayingNode ? &block.StayingNode->PuzzleStatuses : nullptr);
  influPara.LastResult = InfluenceResult::None;
  while (IPoppable* layer = layers.MoveNext()) {
    influPara = layer->Influence(influPara);
    if (influPara.LastResult == InfluenceResult::Swallow) return;
  }
}
