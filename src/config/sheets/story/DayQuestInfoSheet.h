#pragma once
#include "config/RowSheet.h"

class DayQuestInfoData : public TamberUtils::CSVData {
 public:
  std::string ChapterID;
  int DayIndex = 0;  // within the chapter
  std::string QuestID;
};

/// Which quests a day has, in their order.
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

  Table<std::string, Shared<const DayQuestInfoData>> _dataByQuestIdDict;
};
