#pragma once
#include "home/scene/facilities/FacilityBase.h"
#include "home/story/InteractScreenplay.h"

/// What the game knows of a facility, also while no object stands for it.
class FacilityGameplayData {
 public:
  /// A name that is listed keeps its entry.
  void AddInteractScreenplay(const std::string& name, InteractScreenplay::TriggerState state, bool isTemp);
  void RemoveInteractScreenplay(const std::string& name);

  bool IsInitedFromData = false;  // visibility and style are to be restored
  bool IsVisible = false;
  std::string SpriteSelect;
  std::vector<InteractScreenplay> InteractScreenplayList;
  std::string RepairID;
  FacilityBase::EClickPopType ClickPopType = FacilityBase::EClickPopType::None;
  bool CanChosenPop = false;
  bool CanExtraStyleAnimate = false;
  std::string AnimationName;
  std::string SkinName = "default";
  std::string ParentFacility;
  std::vector<std::string> ChildFacilities;
};
