#pragma once
#include "config/RowSheet.h"

class DayBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ChapterID;
  int DayIndex = 0;  // number of the day in its chapter
  std::string IconName;
  int BonusId = 0;
  std::string QuestLuaFile;
  std::string Description;
  std::string Title;
  bool LastDay = false;
};

/// The days, in the order of the story.
class DayBaseInfoSheet
    : public KeyedSheet<DayBaseInfoData, JoinedKey<&DayBaseInfoData::ChapterID, &DayBaseInfoData::DayIndex>> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/DayBaseInfo";
  DayBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const DayBaseInfoData> GetDayBaseInfoData(const std::string& ChapterID, int DayIndex) const;
};
