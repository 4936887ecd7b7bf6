#pragma once
#include "framework/SimpleSingleton.h"
#include "home/progress/FacilityRepairInfoHolder.h"

// TODO: what the player has made of the home's facilities.
class ConstructDataManager : public SimpleSingleton<ConstructDataManager> {
 public:
  PROPERTY FacilityRepairInfoHolder& RepairDataHolder() { return _repairDataHolder; }

 private:
  FacilityRepairInfoHolder _repairDataHolder;
};
