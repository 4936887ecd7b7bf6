#pragma once
#include "framework/random/TesselRandom.h"

/// Random choices with the seeded generator of the level, so that a replay makes the same choices.
class SortAlgorithm {
 public:
  template <class T>
  static void Shuffle(std::vector<T>& list) {
    for (int k = static_cast<int>(list.size()) - 1; k > 0; --k)
      DoSwitch(list, k, MarlowFramework::TesselRandom::Range(0, k + 1));
  }

  /// Returns the index of a random element that satisfies `pred`, or -1. Always draws one random number, because
  /// replays depend on how many are drawn.
  template <class T, class P>
  static int RandAccept(const std::vector<T>& list, P pred) {
    int rank = MarlowFramework::TesselRandom::Range(
        0, static_cast<int>(std::count_if(list.begin(), list.end(), std::ref(pred))));
    for (size_t at = 0; at < list.size(); ++at)
      if (pred(list[at]) && rank-- == 0) return static_cast<int>(at);
    return -1;
  }

  /// Returns `count` random elements without repetition. Also moves them to the end of `list`. If `count` is not less
  /// than the size of the list, returns the list as it is and draws no random numbers.
  template <class T>
  static std::vector<T> GetRandomMembers(std::vector<T>& list, int count) {
    int left = static_cast<int>(list.size());
    if (count >= left) return list;
    std::vector<T> members;
    for (int picked = 0; picked < count; ++picked, --left) {
      DoSwitch(list, left - 1, MarlowFramework::TesselRandom::Range(0, left));
      members.push_back(list[left - 1]);
    }
    return members;
  }

 private:
  template <class T>
  static void DoSwitch(std::vector<T>& list, int i, int j) {
    if (i != j) std::swap(list[i], list[j]);
  }
};
