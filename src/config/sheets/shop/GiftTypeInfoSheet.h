#pragma once
#include "config/RowSheet.h"

class GiftTypeInfoData : public TamberUtils::CSVData {
 public:
  std::string GiftType;
  std::string PackType;  // pack type of the offered products
  int Priority = 0;      // the highest priority is offered first
  std::string GiftDesc;
  std::string Prerequisite;  // ConditionFactory describes the format
};

/// The conditions under which special offers are shown.
class GiftTypeInfoSheet : public GroupedSheet<GiftTypeInfoData, &GiftTypeInfoData::GiftType> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/GiftTypeInfo";
  GiftTypeInfoSheet() : GroupedSheet(CONFIG_PATH, 16) {}

  RowGroup<GiftTypeInfoData> GetGiftTypeInfoDataList(const std::string& GiftType) const;
};
