#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

namespace PocketBuilding {

/// Leads from the home into the tower.
class PPCAPocketStartUp : public PopPanelPureCSBase {
 public:
  void UiStart() override;
  void UiSlowUpdate() override;
  void ApplyButtonAction();

  Ref<Button> ApplyButton;
  Ref<RichText> CountDownTimeText;
  Ref<SceneObject> CountDownNode;
};

}  // namespace PocketBuilding
