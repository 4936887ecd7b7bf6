/*
 * Finds a day by chapter and day number, which together form the key.
 */
#include "config/sheets/story/DayBaseInfoSheet.h"

Shared<const DayBaseInfoData> DayBaseInfoSheet::GetDayBaseInfoData(const std::string& ChapterID, int DayIndex) const {
  return Find(ChapterID, DayIndex);
}
