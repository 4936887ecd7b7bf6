#pragma once
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/scene/RepairIcon.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class EndlessList;
}

namespace PocketBuilding {

/// The gifts of all floors.
class PPCASPocketCollect : public PopPanelPureCSBase {
 public:
  void UiStart() override;

  Ref<EndlessList> LoopScrollRect;
};

/// The gift of one floor; the list uses it again for others.
class PPCWPocketCollectingCell : public PanelPart {
 public:
  void ScrollCellIndex(int idx);
  void AddApplyButtonAction(Ref<Button> button, ELayerState state);
  void LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image);

  // A template may leave either out.
  Ref<Image> CollectingDecIcon;
  Ref<Button> ClickButton;

 private:
  RepairIcon _icon;
};

/// For the end of the collection, which nothing leads to.
class PPCAPocketEndCollecting : public PopPanelPureCSBase {};

}  // namespace PocketBuilding
