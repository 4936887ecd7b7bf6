#pragma once
#include "config/RowSheet.h"

class FacilityBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string FacilityId;  // "REGION:FACILITY"
  std::string RepairId;
  std::string ClickPopType;  // reaction to a tap: "duang" (bounce), "sequence" (animation) or empty
  std::vector<std::string> ReplaceFacilityId;
  std::string ParentFacility;                // this facility takes over the style of its parent
  std::vector<std::string> ChildFacilities;  // replaced in Init() if other rows name this facility as their parent
  bool CanExtraStyleAnimate = false;
  bool CanChoosenPop = false;
};

/// Tells which repair changes each facility, and which facility is its parent.
class FacilityBaseInfoSheet : public KeyedSheet<FacilityBaseInfoData, &FacilityBaseInfoData::FacilityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Repair/FacilityBaseInfo";
  FacilityBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 700) {}
  void Init() override;

  Shared<const FacilityBaseInfoData> GetFacilityBaseInfoData(const std::string& FacilityId) const;
};
