#pragma once
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "home/progress/RepairData.h"

/// The decoration records of all repairs.
class FacilityRepairInfoHolder {
 public:
  // TODO: the records, once the home has repairs.
  Ref<RepairData> GetRepairData(const std::string&, bool) { return {}; }
  Table<std::string, Ref<RepairData>> GetRepairDatas() const { return {}; }
  Shared<RepairBaseInfoExSheet::RepairDataCentralized> GetSelectableDecStyles(const std::string&) const { return {}; }
  void Load() {}
  void LoadFromServerData(const std::vector<Protocol::ProtoRepairData>&) {}
  std::string ToStringRepairDataList() const { return ""; }
};
