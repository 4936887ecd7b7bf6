#include "home/progress/RepairDataListAsDicHelper.h"

int RepairDataListAsDicHelper::Count() const { return static_cast<int>(_repairDataPairList.size()); }

std::vector<Ref<RepairData>> RepairDataListAsDicHelper::Values() const {
  std::vector<Ref<RepairData>> records;
  for (const auto& [key, record] : _repairDataPairList) records.push_back(record.get());
  return records;
}

bool RepairDataListAsDicHelper::ContainsKey(const std::string& key) const { return FindIndexByKey(key) >= 0; }

int RepairDataListAsDicHelper::FindIndexByKey(const std::string& key) const {
  const auto found = std::ranges::find(_repairDataPairList, key, &Pair::first);
  return found == _repairDataPairList.end() ? -1 : static_cast<int>(found - _repairDataPairList.begin());
}

int RepairDataListAsDicHelper::GetIndex(Callback<bool(const std::string&, Ref<RepairData>)> fits) const {
  for (int index = 0; index < Count(); ++index)
    if (const Pair pair = _repairDataPairList[index]; fits(pair.first, pair.second.get())) return index;
  return -1;
}

Ref<RepairData> RepairDataListAsDicHelper::Get(const std::string& key) const {
  const int index = FindIndexByKey(key);
  return index < 0 ? nullptr : _repairDataPairList[index].second.get();
}

void RepairDataListAsDicHelper::Set(const std::string& key, Shared<RepairData> record) {
  const int index = FindIndexByKey(key);
  if (index < 0)
    _repairDataPairList.emplace_back(key, record);
  else
    _repairDataPairList[index].second = record;
}

void RepairDataListAsDicHelper::Remove(const std::string& key) {
  const int index = FindIndexByKey(key);
  if (index >= 0) _repairDataPairList.erase(_repairDataPairList.begin() + index);
}

void RepairDataListAsDicHelper::Clear() { ClearAfterAndEqualIndex(0); }

void RepairDataListAsDicHelper::ClearAfterAndEqualIndex(int index) {
  if (index >= 0 && index < Count()) _repairDataPairList.resize(index);
}
