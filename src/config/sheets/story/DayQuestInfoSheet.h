/*
 * Declares the quests of the story days. The group key joins ChapterID and DayIndex, because a day
 * number alone can occur in several chapters. A second table finds a quest by its own id.
 */
#pragma once
#include "config/RowSheet.h"

class DayQuestInfoData : public TamberUtils::CSVData {
 public:
  std::string ChapterID;
  int DayIndex = 0;  // number of the day in its chapter
  std::string QuestID;
};

/// The quests of each day, in order.
class DayQuestInfoSheet
    : public GroupedSheet<DayQuestInfoData, JoinedKey<&DayQuestInfoData::ChapterID, &DayQuestInfoData::DayIndex>> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/DayQuestInfo";
  DayQuestInfoSheet() : GroupedSheet(CONFIG_PATH, 512) {}
  void Init() override;

  RowGroup<DayQuestInfoData> GetDayQuestInfoDataList(const std::string& ChapterID, int DayIndex) const;
  Shared<const DayQuestInfoData> GetDayQuestInfoByQuestId(const std::string& questId) const;

 private:
  void InitDataByQuestIdDict();

  // Holds the same rows as DataArray, by QuestID. It is empty until Init() has run.
  Table<std::string, Shared<const DayQuestInfoData>> _dataByQuestIdDict;
};
