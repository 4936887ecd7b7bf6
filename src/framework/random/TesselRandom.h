#pragma once
#include "framework/random/LCG.h"

namespace Puzzle {
class RandomInfo;
}

namespace MarlowFramework {

/// The generator of everything that shapes a board: its two numbers are saved with a level, which then replays.
class TesselRandom {
 public:
  static void InitState(uint32_t seed, uint32_t lastValue);
  static Puzzle::RandomInfo GetRandomState();
  /// min to max - 1; one draw, also when max is not above min.
  static int Range(int min, int max);
  static float Range(float min, float max);
  /// Takes one out of a list that is not empty.
  template <class T>
  static T Take(std::vector<T>& list) {
    auto at = list.begin() + Range(0, static_cast<int>(list.size()));
    T taken = std::move(*at);
    list.erase(at);
    return taken;
  }
  static void Dump();

 private:
  static inline LCG _randomGenerator;
};

}  // namespace MarlowFramework
