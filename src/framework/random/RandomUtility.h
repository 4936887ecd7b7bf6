#pragma once
#include "framework/random/IRandomGenerator.h"

/// The rolls of the game, from any generator. Each takes as many draws as told, also when there is nothing to choose,
/// for replays count them.
class RandomUtility {
 public:
  /// One draw: start to end - 1, or start when that is empty.
  static int RollInt(IRandomGenerator& generator, int start, int end);
  static int RollInt(IRandomGenerator& generator, int end);
  static int RollBinary(IRandomGenerator& generator);

  /// Up to maxCount elements without repetition, in the order drawn; one draw each.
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

  template <class T>
  static int RollSingleElementIndex(IRandomGenerator& generator, const std::vector<T>& list) {
    return RollInt(generator, 0, static_cast<int>(list.size()));
  }
  /// The list holds at least one element.
  template <class T>
  static T RollSingleElement(IRandomGenerator& generator, const std::vector<T>& list) {
    return list.at(RollSingleElementIndex(generator, list));
  }

  /// Draws by weight until the list contains the index drawn; -1 when none of the list seems ever to come.
  static int RollSingleIntByRatios(IRandomGenerator& generator, const std::vector<int>& list,
                                   const std::vector<float>& ratios);
  static std::vector<float> InitProbList(const std::vector<float>& ratios);
  /// The first entry above num, or -1.
  static int FetchIndex(float num, const std::vector<float>& cumulative);

  /// By weight, from the platform's own random: replays never notice. -1 when all weights are 0.
  static int RangeRandom(const std::vector<int>& list);
};
