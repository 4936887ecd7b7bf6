#pragma once
#include "framework/MarlowGameEvent.h"

/// Whether something that happened is a moment to ask for a rating.
class IRateTrigger {
 public:
  virtual ~IRateTrigger() = default;
  virtual bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const = 0;
};
