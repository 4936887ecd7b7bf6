#pragma once
#include "framework/random/IRandomGenerator.h"

/// Random choices with any generator. Replays depend on how many numbers are drawn, so RollInt() also draws one if
/// there is nothing to choose.
class RandomUtility {
 public:
  /// Returns start to end - 1, or start if that range is empty. Always draws one number.
  static int RollInt(IRandomGenerator& generator, int start, int end);
  static int RollInt(IRandomGenerator& generator, int end);
  static int RollBinary(IRandomGenerator& generator);

  /// Returns up to maxCount elements without repetition, in the order drawn. Draws one number per element.
  template <class T>
  static std::vector<T> RollList(IRandomGenerator& generator, std::vector<T> list, int maxCount) {
    std::vector<T> rolled;
    for (int left = std::min<int>(maxCount, list.size()); left > 0; --left) {
      auto at = list.begin() + RollInt(generator, 0, static_cast<int>(list.size()));
      rolled.push_back(std::move(*at));
      list.erase(at);
    }
    return rolled;
  }
  template <class T>
  static std::vector<T> ShuffleList(IRandomGenerator& generator, const std::vector<T>& list) {
    return RollList(generator, list, static_cast<int>(list.size()));
  }
  static std::vector<int> RollIntList(IRandomGenerator& generator, int start, int end, int count);
  static std::vector<int> RollIntList(IRandomGenerator& generator, int end, int count);

  /// Returns a random index of the list. All indexes are equally likely.
  template <class T>
  static int RollSingleElementIndex(IRandomGenerator& generator, const std::vector<T>& list) {
    return RollInt(generator, 0, static_cast<int>(list.size()));
  }
  /// Returns a random element. Throws if the list is empty.
  template <class T>
  static T RollSingleElement(IRandomGenerator& generator, const std::vector<T>& list) {
    return list.at(RollSingleElementIndex(generator, list));
  }

  /// Draws indices with the probabilities in `ratios` until one is contained in `list`, and returns it. Returns -1
  /// after a million attempts.
  static int RollSingleIntByRatios(IRandomGenerator& generator, const std::vector<int>& list,
                                   const std::vector<float>& ratios);
  /// Returns the cumulative sums of the ratios.
  static std::vector<float> InitProbList(const std::vector<float>& ratios);
  /// Returns the index of the first entry greater than num, or -1.
  static int FetchIndex(float num, const std::vector<float>& cumulative);

  /// Returns a random index. `weights` contains the weight of each index. If all weights are 0, returns -1. Uses the
  /// engine's random numbers, so it doesn't affect replays.
  static int RangeRandom(const std::vector<int>& weights);
};
