/*
 * Init() narrows the rows down to the enabled ones and then builds two indexes from them, by tag
 * and by activity id. A row with several tags is listed under each of them.
 * GetPackBaseInfoDataList() uses the inherited Find() instead, so it doesn't go through DataList.
 */
#include "config/sheets/player/PackBaseInfoSheet.h"

void PackBaseInfoSheet::Init() {
  // Must run first, because both index builders read DataList.
  InitEnabledData();
  InitDataDictWithTag();
  InitDataDictWithActivityId();
}

void PackBaseInfoSheet::InitEnabledData() {
  DataList = Where([](const PackBaseInfoData& row) { return row.Enabled; });
}

void PackBaseInfoSheet::InitDataDictWithTag() {
  dataDictWithTag.Clear();
  for (const auto& row : DataList)
    for (const std::string& tag : row->PackTags)
      if (!tag.empty()) Put(row, dataDictWithTag[tag]);
}

void PackBaseInfoSheet::InitDataDictWithActivityId() {
  dataDictWithActivityId.Clear();
  for (const auto& row : DataList)
    for (const std::string& id : row->ActivityIdArr)
      if (!id.empty()) Put(row, dataDictWithActivityId[id]);
}

RowGroup<PackBaseInfoData> PackBaseInfoSheet::GetPackBaseInfoDataList(const std::string& PackName) const {
  return Find(PackName);
}

RowGroup<PackBaseInfoData> PackBaseInfoSheet::GetDataListWithTag(const std::string& tag) const {
  return dataDictWithTag.Get(tag);
}

RowGroup<PackBaseInfoData> PackBaseInfoSheet::GetDataListWithActivityId(const std::string& activityId) const {
  return dataDictWithActivityId.Get(activityId);
}
