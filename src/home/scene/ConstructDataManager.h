#pragma once
#include "framework/SimpleSingleton.h"
#include "home/progress/FacilityRepairInfoHolder.h"
#include "home/scene/FacilityGameplayData.h"

/// What the player has made of the home's facilities.
class ConstructDataManager : public SimpleSingleton<ConstructDataManager> {
 public:
  PROPERTY FacilityRepairInfoHolder& RepairDataHolder() { return _repairDataHolder; }

  /// Forgets the facilities' records; the decoration records stay.
  void Reset();
  void InitUserData();
  void InitFacilityData();
  /// Made when it is missing.
  Shared<FacilityGameplayData> GetFacilityGameplayData(const std::string& facilityID);
  static FacilityBase::EClickPopType GetPopType(const std::string& text);
  /// Those of the repair, then the children of the given facility.
  std::vector<Ref<FacilityBase>> GetFacilitiesByRepairID(const std::string& currentFacId, const std::string& repairId,
                                                         bool createIfNotExist);
  /// Without those that are trash.
  std::optional<std::vector<Ref<FacilityBase>>> GetActiveChildFacilities(const std::string& facId,
                                                                         bool createIfNotExist);

 private:
  FacilityRepairInfoHolder _repairDataHolder;
  Table<std::string, std::vector<std::string>> _repairIDToFacilityIDs;
  Table<std::string, Shared<FacilityGameplayData>> _facilityGameplayData;
};
