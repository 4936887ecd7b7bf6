#pragma once
#include "framework/SimpleSingleton.h"

class FacilityBase;

// TODO: leads through the choice of a decoration.
class RepairManager : public SimpleSingleton<RepairManager> {
 public:
  void ShowRepair(const std::vector<Ref<FacilityBase>>&, const std::string&, const std::string&, Callback<void(bool)>) {
  }
  void CloseRepair() {}
  PROPERTY bool IsRepairing() const { return false; }

  std::string CurrentRepairName;
  std::string CurrentSelectStyle;
  bool hasDataChanged = false;  // since the last upload
};
