#pragma once
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/scene/RepairIcon.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class EndlessList;
}

namespace PocketBuilding {

/// Shows the gifts of all floors in a list.
class PPCASPocketCollect : public PopPanelPureCSBase {
 public:
  void UiStart() override;

  Ref<EndlessList> LoopScrollRect;
};

/// A list cell that shows one floor's gift. The list reuses its cells for other floors.
class PPCWPocketCollectingCell : public PanelPart {
 public:
  /// Called by the list. Makes the cell show the gift of the floor `idx`.
  void ScrollCellIndex(int idx);
  /// Removes the button's listeners: a tap does nothing, whatever the floor's state.
  void AddApplyButtonAction(Ref<Button> button, ELayerState state);
  void LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image);

  // These are null if the cell's prefab has no such object.
  Ref<Image> CollectingDecIcon;
  Ref<Button> ClickButton;

 private:
  RepairIcon _icon;
};

/// Panel for the end of the collection. Nothing opens it.
class PPCAPocketEndCollecting : public PopPanelPureCSBase {};

}  // namespace PocketBuilding
