#pragma once
#include "framework/random/LCG.h"

namespace Puzzle {
class RandomInfo;
}

namespace MarlowFramework {

/// Random numbers for everything that changes the board. The generator's state is saved with a level, so that the level
/// can be replayed.
class TesselRandom {
 public:
  static void InitState(uint32_t seed, uint32_t lastValue);
  static Puzzle::RandomInfo GetRandomState();
  /// Returns min to max - 1, or min if that range is empty. Always draws one number.
  static int Range(int min, int max);
  static float Range(float min, float max);
  /// Removes a random element from the list and returns it. The list must not be empty.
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
