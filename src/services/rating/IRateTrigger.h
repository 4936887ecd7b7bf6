#pragma once
#include "framework/MarlowGameEvent.h"

/// Decides whether an event is a good moment to ask for a rating.
class IRateTrigger {
 public:
  virtual ~IRateTrigger() = default;
  virtual bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const = 0;
};
