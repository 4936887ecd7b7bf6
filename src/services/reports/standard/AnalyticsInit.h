#pragma once
#include "engine/core/objects/Component.h"

/// Reports that the game was opened: once, also when the first scene is entered again.
class AnalyticsInit : public Component {
 protected:
  void OnWake() override;

 private:
  Routine ReportOpening();

  static inline Ref<AnalyticsInit> inst;
};
