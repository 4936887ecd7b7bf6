#pragma once
#include "puzzle/model/LevelStore.h"

/// For the few choices of play that a saved level does not replay. It is seeded from the shared generator when the
/// first board is made, so that seeding that one repeats a run, whatever the views draw later.
class LevelRandom : public Tracked {
 public:
  static Random& Get() { return LevelStore::Of<LevelRandom>()._random; }

 private:
  Random _random{static_cast<uint64_t>(Random::Int(std::numeric_limits<int>::max()))};
};
