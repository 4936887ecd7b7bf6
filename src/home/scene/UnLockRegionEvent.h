#pragma once
#include "framework/MarlowGameEvent.h"

class UnLockRegionEvent : public MarlowFramework::MarlowGameEvent {
 public:
  explicit UnLockRegionEvent(std::string regionId) : RegionID(std::move(regionId)) {}

  std::string RegionID;
};
