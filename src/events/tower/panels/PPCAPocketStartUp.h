#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

namespace PocketBuilding {

/// The event's start panel in the home scene. Its button opens the tower's scene.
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
