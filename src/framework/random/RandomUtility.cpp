#include "framework/random/RandomUtility.h"

#include "engine/core/Random.h"
#include "framework/collections/ListUtility.h"

int RandomUtility::RollInt(IRandomGenerator& generator, int start, int end) {
  int drawn = generator.NextInt();
  int count = end - start;
  return count <= 0 ? start : start + drawn % count;
}

int RandomUtility::RollInt(IRandomGenerator& generator, int end) { return RollInt(generator, 0, end); }

int RandomUtility::RollBinary(IRandomGenerator& generator) { return RollInt(generator, 0, 2); }

std::vector<int> RandomUtility::RollIntList(IRandomGenerator& generator, int start, int end, int count) {
  return RollList(generator, ListUtility::CreateIntList(start, end), count);
}

std::vector<int> RandomUtility::RollIntList(IRandomGenerator& generator, int end, int count) {
  return RollIntList(generator, 0, end, count);
}

int RandomUtility::RollSingleIntByRatios(IRandomGenerator& generator, const std::vector<int>& list,
                                         const std::vector<float>& ratios) {
  constexpr int MaxDraws = 1'000'000;  // prevents an endless loop if no index in `list` can be drawn
  std::vector<float> cumulative = InitProbList(ratios);
  for (int draw = 0; draw < MaxDraws; ++draw) {
    int index = FetchIndex(generator.NextFloat(), cumulative);
    if (ListUtility::IsContainElement(list, index)) return index;
  }
  return -1;
}

std::vector<float> RandomUtility::InitProbList(const std::vector<float>& ratios) {
  std::vector<float> cumulative;
  cumulative.reserve(ratios.size());
  float sum = 0;
  for (float ratio : ratios) cumulative.push_back(sum += ratio);
  return cumulative;
}

int RandomUtility::FetchIndex(float num, const std::vector<float>& cumulative) {
  return ListUtility::Find(cumulative, [num](float entry) { return num < entry; });
}

int RandomUtility::RangeRandom(const std::vector<int>& weights) {
  int sum = ListUtility::FoldList(weights, 0, [](int total, int weight) { return total + weight; });
  if (sum == 0) return -1;
  int left = Random::Int(sum);
  return ListUtility::Find(weights, [&left](int weight) { return (left -= weight) < 0; });
}
