#pragma once
#include "config/RowSheet.h"

class GiftTypeInfoData : public TamberUtils::CSVData {
 public:
  std::string GiftType;
  std::string PackType;  // of the products that are offered
  int Priority = 0;      // the highest comes first
  std::string GiftDesc;
  std::string Prerequisite;  // ConditionFactory tells how it is written
};

/// What calls up which offer.
class GiftTypeInfoSheet : public GroupedSheet<GiftTypeInfoData, &GiftTypeInfoData::GiftType> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/GiftTypeInfo";
  GiftTypeInfoSheet() : GroupedSheet(CONFIG_PATH, 16) {}

  RowGroup<GiftTypeInfoData> GetGiftTypeInfoDataList(const std::string& GiftType) const;
};
