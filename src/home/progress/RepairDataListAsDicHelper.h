#pragma once
#include "home/progress/RepairData.h"

/// The records by repair, in the order in which they were first added.
class RepairDataListAsDicHelper : public Tracked {
 public:
  using Pair = std::pair<std::string, Shared<RepairData>>;

  PROPERTY int Count() const;
  PROPERTY std::vector<Ref<RepairData>> Values() const;
  /// As they are now.
  std::vector<Pair> GetEnumerator() const { return _repairDataPairList; }
  bool ContainsKey(const std::string& key) const;
  /// -1 when there is none.
  int FindIndexByKey(const std::string& key) const;
  int GetIndex(Callback<bool(const std::string&, Ref<RepairData>)> fits) const;
  Ref<RepairData> Get(const std::string& key) const;
  /// A key that is there keeps its place.
  void Set(const std::string& key, Shared<RepairData> record);
  void Remove(const std::string& key);
  void Clear();
  void ClearAfterAndEqualIndex(int index);

 private:
  std::vector<Pair> _repairDataPairList;
};
