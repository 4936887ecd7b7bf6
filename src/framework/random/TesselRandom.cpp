#include "framework/random/TesselRandom.h"

#include "PuzzleDumpInfo.pb.h"
#include "framework/random/RandomUtility.h"

namespace MarlowFramework {

void TesselRandom::InitState(uint32_t seed, uint32_t lastValue) { _randomGenerator.InitState(seed, lastValue); }

Puzzle::RandomInfo TesselRandom::GetRandomState() {
  Puzzle::RandomInfo state;
  state.set_seed(_randomGenerator.Seed());
  state.set_lastvalue(_randomGenerator.LastValue());
  return state;
}

int TesselRandom::Range(int min, int max) { return RandomUtility::RollInt(_randomGenerator, min, max); }

float TesselRandom::Range(float min, float max) { return _randomGenerator.NextFloat(min, max); }

void TesselRandom::Dump() { _randomGenerator.Dump(); }

}  // namespace MarlowFramework
