#include "framework/random/LCG.h"

#include <gtest/gtest.h>

namespace {

TEST(LCG, GeneratorFollowsKnownSequenceAndSavesState) {
  std::vector<uint32_t> saved;
  LCG generator([&](uint32_t value) { saved.push_back(value); });
  generator.NextUInt(), generator.NextUInt(1);
  EXPECT_EQ(generator.LastValue(), 3554416254u);
  generator.InitState(3, 230538014);
  EXPECT_EQ(generator.NextUInt(), 0u);  // the result would be 2^32 - 1, which is the modulus, so it becomes 0
  EXPECT_EQ(generator.NextUInt(0), 12345u);
  EXPECT_EQ(saved, (std::vector<uint32_t>{12345, 3554416254u, 0, 12345}));
  EXPECT_EQ(generator.Seed(), 3u);
}

/// Sets the state so that the next number is `drawn`, by going back one step. 4005161829 is the inverse of the
/// generator's multiplier.
void SetNextNumber(LCG& generator, uint32_t drawn) { generator.InitState(0, (drawn - 12345) * 4005161829u); }

TEST(LCG, HighestDrawsConvertToFloatOne) {
  LCG generator;
  SetNextNumber(generator, 4294967168u);
  EXPECT_EQ(generator.NextFloat(0, 1), 1.0f);
  SetNextNumber(generator, 4294967167u);
  EXPECT_LT(generator.NextFloat(), 1.0f);
  SetNextNumber(generator, 2147483647u);
  EXPECT_EQ(generator.NextInt(), 0);
  SetNextNumber(generator, 4294967294u);
  EXPECT_LT(generator.NextDouble(), 1.0);
}

}  // namespace
