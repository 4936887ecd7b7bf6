#include <gtest/gtest.h>

#include "framework/collections/ListUtility.h"
#include "framework/collections/SortAlgorithm.h"
#include "framework/random/RandomUtility.h"
#include "framework/random/RollHelper.h"

namespace {

using MarlowFramework::TesselRandom;
using Ints = std::vector<int>;

/// Returns how many numbers the game's generator has drawn since it got this seed; -1 if there were more than 1000.
int DrawsSince(uint32_t seed) {
  LCG same;
  same.InitState(seed, seed);
  int draws = 0;
  // Draws another number, and looks for it in the sequence of this seed.
  uint32_t next = static_cast<uint32_t>(TesselRandom::Range(0, 2147483647));
  while (static_cast<uint32_t>(same.NextInt()) != next)
    if (++draws > 1000) return -1;
  return draws;
}

TEST(TesselRandom, EveryRandomCallUsesFixedNumberOfDraws) {
  Ints letters{1, 2, 3, 4};
  auto none = [](int) { return false; };
  struct Case {
    const char* name;
    int draws;
    std::function<void()> roll;
  };
  for (const Case& c : std::vector<Case>{
           {"an empty range", 2, [] { EXPECT_EQ(TesselRandom::Range(5, 5) + TesselRandom::Range(5, 3), 10); }},
           {"a float", 1, [] { TesselRandom::Range(0.0f, 1.0f); }},
           {"a shuffle", 3, [&] { SortAlgorithm::Shuffle(letters); }},
           {"a shuffle of one", 0,
            [] {
              Ints one{1};
              SortAlgorithm::Shuffle(one);
            }},
           {"a search in vain", 1, [&] { EXPECT_EQ(SortAlgorithm::RandAccept(letters, none), -1); }},
           {"two members", 2, [&] { SortAlgorithm::GetRandomMembers(letters, 2); }},
           {"all members", 0, [&] { SortAlgorithm::GetRandomMembers(letters, 4); }}}) {
    TesselRandom::InitState(77, 77);
    c.roll();
    EXPECT_EQ(DrawsSince(77), c.draws) << c.name;
  }
}

TEST(TesselRandom, ASavedStateReplays) {
  auto play = [] {
    Ints list = ListUtility::CreateIntList(0, 20);
    SortAlgorithm::Shuffle(list);
    list.push_back(SortAlgorithm::RandAccept(list, [](int n) { return n % 3 == 0; }));
    return list;
  };
  TesselRandom::InitState(1, 424242);
  Ints first = play();
  EXPECT_NE(first, play());
  TesselRandom::InitState(1, 424242);
  EXPECT_EQ(play(), first);
  std::sort(first.begin(), first.end() - 1);
  EXPECT_EQ(Ints(first.begin(), first.end() - 1), ListUtility::CreateIntList(0, 20));
}

TEST(SortAlgorithm, RandomMembersMoveToListEnd) {
  TesselRandom::InitState(9, 9);
  Ints list{1, 2, 3, 4};
  Ints members = SortAlgorithm::GetRandomMembers(list, 2);
  EXPECT_EQ(members, (Ints{list[3], list[2]}));
  EXPECT_TRUE(SortAlgorithm::GetRandomMembers(list, 0).empty());
}

TEST(RandomUtility, RollsWithoutRepetition) {
  LCG generator;
  Ints rolled = RandomUtility::RollIntList(generator, 3, 8, 99);
  std::sort(rolled.begin(), rolled.end());
  EXPECT_EQ(rolled, (Ints{3, 4, 5, 6, 7}));
  generator.InitState(0, 0);
  EXPECT_TRUE(RandomUtility::RollList(generator, rolled, 0).empty());
  EXPECT_EQ(generator.LastValue(), 0u);
}

TEST(RandomUtility, OnlyIndicesWithWeightAreRolled) {
  EXPECT_EQ(RandomUtility::RangeRandom({0, 0}), -1);
  EXPECT_EQ(RandomUtility::RangeRandom({0, 5}), 1);
  LCG generator;
  for (int roll = 0; roll < 20; ++roll)
    EXPECT_EQ(RandomUtility::RollSingleIntByRatios(generator, {2, 9}, {0.4f, 0.4f, 0.2f}), 2);
  EXPECT_EQ(RandomUtility::RollSingleIntByRatios(generator, {9}, {1.0f}), -1);
}

TEST(RollHelper, NormalizedWeightsAlwaysGiveAnIndex) {
  RollHelper helper(std::vector<float>{0.2f, 0.3f});
  EXPECT_EQ(helper.FetchIndex(0.2f), 1);
  EXPECT_EQ(helper.FetchIndex(0.7f), -1);
  helper.NormalizeProbs();
  EXPECT_EQ(helper.FetchIndex(0.7f), 1);
  EXPECT_EQ(helper.GetTotalProb(), 1);
}

}  // namespace
