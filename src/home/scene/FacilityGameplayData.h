#pragma once
#include "home/scene/facilities/FacilityBase.h"
#include "home/story/InteractScreenplay.h"

/// The state of a facility. It exists even while the facility's object isn't loaded.
class FacilityGameplayData {
 public:
  /// Does nothing if a screenplay with this name is already in the list. `isTemp` has no effect.
  void AddInteractScreenplay(const std::string& name, InteractScreenplay::TriggerState state, bool isTemp);
  void RemoveInteractScreenplay(const std::string& name);

  bool IsInitedFromData = false;  // true: IsVisible and SpriteSelect are applied to each new object of the facility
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
