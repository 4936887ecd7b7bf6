#pragma once
#include "config/RowSheet.h"

class MemoryBaseInfoData : public TamberUtils::CSVData {
 public:
  int DayIndex = 0;
  std::string Photo;
  std::string Description;
  std::string Title;
};

/// The photo of each day in the player's album.
class MemoryBaseInfoSheet : public KeyedSheet<MemoryBaseInfoData, &MemoryBaseInfoData::DayIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/MemoryBaseInfo";
  MemoryBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const MemoryBaseInfoData> GetMemoryBaseInfoData(int DayIndex) const;
};
