#pragma once
#include "framework/SimpleSingleton.h"
#include "home/progress/FacilityRepairInfoHolder.h"
#include "home/scene/FacilityGameplayData.h"

/// The state of the home's facilities: the saved repairs (FacilityRepairInfoHolder), and the current state of each
/// facility (FacilityGameplayData).
class ConstructDataManager : public SimpleSingleton<ConstructDataManager> {
 public:
  PROPERTY FacilityRepairInfoHolder& RepairDataHolder() { return _repairDataHolder; }

  /// Deletes the gameplay data of all facilities. The repair data stays.
  void Reset();
  void InitUserData();
  void InitFacilityData();
  /// Returns the data of a facility. Creates it if it doesn't exist.
  Shared<FacilityGameplayData> GetFacilityGameplayData(const std::string& facilityID);
  static FacilityBase::EClickPopType GetPopType(const std::string& text);
  /// Returns the facilities of the repair, followed by the child facilities of `currentFacId`.
  std::vector<Ref<FacilityBase>> GetFacilitiesByRepairID(const std::string& currentFacId, const std::string& repairId,
                                                         bool createIfNotExist);
  /// Returns the child facilities that aren't broken, or nullopt if there are none.
  std::optional<std::vector<Ref<FacilityBase>>> GetActiveChildFacilities(const std::string& facId,
                                                                         bool createIfNotExist);

 private:
  FacilityRepairInfoHolder _repairDataHolder;
  Table<std::string, std::vector<std::string>> _repairIDToFacilityIDs;
  Table<std::string, Shared<FacilityGameplayData>> _facilityGameplayData;
};
