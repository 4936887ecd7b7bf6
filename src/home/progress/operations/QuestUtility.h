#pragma once
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/night/NightControl.h"

/// Executes quest operations (changes that quests make to the home). If a facility doesn't exist, it is not created,
/// and the operation does nothing.
/// These functions save nothing, because each load of the home executes the operations again.
class QuestUtility {
 public:
  static void RemoveFacility(const std::string& facilityGUID);
  /// If `isVisible` is false, the facility is removed.
  static void SetFacilityVisible(const std::string& facilityGUID, bool isVisible);
  static void SetFacilityTrash(const std::string& facilityGUID);
  /// Shows the facility in its repaired state, in the player's style if there is one.
  static void SetFacilityNew(const std::string& facilityGUID);
  static void SetFacilitySpineAnimation(const std::string& facilityGUID, const std::string& animationName,
                                        FacilityBase::ELoopOption loopOption, const std::string& skin);
  static void AddFacilityInteractScreenplay(const std::string& facilityID, const std::string& screenplayName,
                                            InteractScreenplay::TriggerState triggerState);
  static void RemoveFacilityInteractScreenplay(const std::string& facilityID, const std::string& screenplayName);

  static void SetRegionColor(const std::string& regionGUID, float colorMulti);
  static void UnlockRegion(const std::string& regionGUID);

  static void AddAutoPlot(const std::string& regionGUID, const std::string& screenplayName, uint32_t probability,
                          int plotLine, uint32_t playTimes);
  static void RemoveAutoPlot(const std::string& screenplayName);

  /// `target`: "PointNode:" and the id of a point, or "x,y".
  static void SetPersonBornPos(const std::string& personId, const std::string& target);
  static void SetPersonBornPos(const std::string& personId, float x, float y);
  /// `points`: x and y of each point, one after the other.
  static void SetPersonResident(const std::string& personId, const std::vector<float>& points);
  static void RemovePersonResident(const std::string& personId, float x, float y);

  /// Makes it night in the home, without a fade.
  static void NightOpenSetting(NightControl::ENightDepth depth, float factor);
  /// Ends the story's night in the home, without a fade.
  static void NightCloseSetting();
  static void NightLampSwitch(const std::string& facilityGUID, bool isOn);
  static void NightLampClear();
};
