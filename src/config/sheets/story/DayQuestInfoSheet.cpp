/*
 * Serves quests in two ways: as a group by chapter and day, and singly by quest id through a table
 * that Init() fills.
 */
#include "config/sheets/story/DayQuestInfoSheet.h"

void DayQuestInfoSheet::Init() { InitDataByQuestIdDict(); }

void DayQuestInfoSheet::InitDataByQuestIdDict() {
  // Drops the entries of an earlier run, so that Init() can be repeated.
  _dataByQuestIdDict.Clear();
  for (const auto& row : DataArray) Put(row, _dataByQuestIdDict[row->QuestID]);
}

RowGroup<DayQuestInfoData> DayQuestInfoSheet::GetDayQuestInfoDataList(const std::string& ChapterID,
                                                                      int DayIndex) const {
  return Find(ChapterID, DayIndex);
}

Shared<const DayQuestInfoData> DayQuestInfoSheet::GetDayQuestInfoByQuestId(const std::string& questId) const {
  return _dataByQuestIdDict.Get(questId);
}
