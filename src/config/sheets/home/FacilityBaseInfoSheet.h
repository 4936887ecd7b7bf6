#pragma once
#include "config/RowSheet.h"

class FacilityBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string FacilityId;  // region:facility
  std::string RepairId;
  std::string ClickPopType;  // duang, sequence or nothing
  std::vector<std::string> ReplaceFacilityId;
  std::string ParentFacility;                // it shows the style of this one
  std::vector<std::string> ChildFacilities;  // holds only while no row names this one as its parent
  bool CanExtraStyleAnimate = false;
  bool CanChoosenPop = false;
};

/// Which repair a facility belongs to, and whose choice it follows.
class FacilityBaseInfoSheet : public KeyedSheet<FacilityBaseInfoData, &FacilityBaseInfoData::FacilityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Repair/FacilityBaseInfo";
  FacilityBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 700) {}
  void Init() override;

  Shared<const FacilityBaseInfoData> GetFacilityBaseInfoData(const std::string& FacilityId) const;
};
