#pragma once
#include "engine/core/objects/Component.h"

/// Reports that the game was opened. This is only reported once, even if the first scene is loaded again.
class AnalyticsInit : public Component {
 protected:
  void OnWake() override;

 private:
  Routine ReportAppOpen();

  static inline Ref<AnalyticsInit> inst;
};
