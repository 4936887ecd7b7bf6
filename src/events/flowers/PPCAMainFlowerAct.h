#pragma once
#include "events/panels/EventMainPanel.h"

/// Tells what the flower boxes do, and how they stand.
class PPCAMainFlowerAct : public EventMainPanel {
 public:
  PPCAMainFlowerAct();
  void UiStart() override;

  std::vector<Ref<SceneObject>> StageMarks;  // by the flowers' level
};
