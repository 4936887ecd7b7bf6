#pragma once
#include "home/progress/RepairData.h"

/// A dictionary of repair records. The keys are repair ids, in the order in which they were added.
class RepairDataListAsDicHelper : public Tracked {
 public:
  using Pair = std::pair<std::string, Shared<RepairData>>;

  PROPERTY int Count() const;
  PROPERTY std::vector<Ref<RepairData>> Values() const;
  /// Returns a copy of all entries.
  std::vector<Pair> GetEnumerator() const { return _repairDataPairList; }
  bool ContainsKey(const std::string& key) const;
  /// Returns -1 if the key doesn't exist.
  int FindIndexByKey(const std::string& key) const;
  int GetIndex(Callback<bool(const std::string&, Ref<RepairData>)> fits) const;
  Ref<RepairData> Get(const std::string& key) const;
  /// Replaces the record of an existing key, which keeps its position. New keys are added at the end.
  void Set(const std::string& key, Shared<RepairData> record);
  void Remove(const std::string& key);
  void Clear();
  void ClearAfterAndEqualIndex(int index);

 private:
  std::vector<Pair> _repairDataPairList;
};
