#pragma once
#include "events/panels/EventMainPanel.h"

/// Main panel of the flower event. Explains the flower boxes, and marks the current step of the streak.
class PPCAMainFlowerAct : public EventMainPanel {
 public:
  PPCAMainFlowerAct();
  void UiStart() override;

  std::vector<Ref<SceneObject>> StageMarks;  // indexed by the streak's step
};
