#pragma once

/// Removes quest operations that contradict each other, and keeps the order of the others. Each operation has a row
/// with its own ConflictKey, which may be empty, and three lists with the ConflictKeys of other operations. If a list
/// of an operation contains the key of an earlier operation, one or both are removed: ReplaceCK removes the earlier
/// operation, DiscardNewCK the new one, and BothRemoveCK both. Operations with NoConflictHandle are always kept.
template <class Operation>
std::vector<Operation> RemoveConflictingOperations(const std::vector<Operation>& operations) {
  std::vector<const Operation*> kept;  // null for a removed operation
  Table<std::string_view, size_t> places;
  kept.reserve(operations.size());
  places.Reserve(static_cast<int>(operations.size()));
  auto isKept = [&](std::string_view key) { return places.Has(key); };
  auto drop = [&](std::string_view key) {
    const size_t* place = places.Find(key);
    if (!place) return;
    kept[*place] = nullptr;
    places.Remove(key);
  };

  for (const Operation& operation : operations) {
    if (!operation->NoConflictHandle) {
      const bool goes =
          std::ranges::any_of(operation->BothRemoveCK, isKept) || std::ranges::any_of(operation->DiscardNewCK, isKept);
      std::ranges::for_each(operation->ReplaceCK, drop);
      std::ranges::for_each(operation->BothRemoveCK, drop);
      if (goes) continue;
      if (!operation->ConflictKey.empty()) places.Set(operation->ConflictKey, kept.size());
    }
    kept.push_back(&operation);
  }
  std::vector<Operation> merged;
  merged.reserve(kept.size());
  for (const Operation* operation : kept)
    if (operation) merged.push_back(*operation);
  return merged;
}
