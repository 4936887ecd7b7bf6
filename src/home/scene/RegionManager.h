#pragma once
#include "framework/Singleton.h"
#include "home/scene/Region.h"

/// Builds the regions of the home and knows them.
class RegionManager : public MarlowFramework::Singleton<RegionManager> {
 public:
  Bounds CalculateAbsoluteBounds() const { return {}; }  // TODO: the extent of the home
  std::vector<Ref<Region>> RegionList;                   // TODO: filled when the home is built
};
