#pragma once
#include "puzzle/model/LevelStore.h"

/// Random generator for a few choices during play. Its state is not saved, so these choices may be different after a
/// save is loaded. It is seeded from the global `Random` when the first board is created. So a level that starts with a
/// fixed seed always plays the same, even though views draw numbers from `Random` later.
class LevelRandom : public Tracked {
 public:
  static Random& Get() { return LevelStore::Of<LevelRandom>()._random; }

 private:
  Random _random{static_cast<uint64_t>(Random::Int(std::numeric_limits<int>::max()))};
};
