#pragma once
#include "framework/Singleton.h"
#include "home/scene/Region.h"

/// Builds the regions of the home and knows them.
class RegionManager : public MarlowFramework::Singleton<RegionManager> {
 public:
  std::vector<Ref<Region>> RegionList;  // TODO: filled when the home is built
};
