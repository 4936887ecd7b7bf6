#pragma once

/// Drops from a list of quest operations what later ones undo, and keeps the order of the rest. An operation points to
/// a row with a ConflictKey (empty when it has none), the flag NoConflictHandle and three lists of keys. Where such a
/// key names an operation that is kept so far, ReplaceCK drops that one, DiscardNewCK the new one, BothRemoveCK both.
template <class Operation>
std::vector<Operation> MergeByConflictKeys(const std::vector<Operation>& operations) {
  std::vector<const Operation*> kept;  // none in the place of a dropped one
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
