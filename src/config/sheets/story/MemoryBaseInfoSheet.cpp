#include "config/sheets/story/MemoryBaseInfoSheet.h"

Shared<const MemoryBaseInfoData> MemoryBaseInfoSheet::GetMemoryBaseInfoData(int DayIndex) const {
  return Find(DayIndex);
}
