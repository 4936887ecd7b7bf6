#include "app/debug/overlays/FPSShowDebug.h"

#include <gtest/gtest.h>

TEST(FPSShowDebug, FrameRateColourShowsPerformance) {
  const Colour green{0, 1, 0, 1}, yellow{1, 1, 0, 1}, red{1, 0, 0, 1};
  EXPECT_EQ(FPSShowDebug::ColourOf(51), green);
  EXPECT_EQ(FPSShowDebug::ColourOf(50), yellow);
  EXPECT_EQ(FPSShowDebug::ColourOf(40), red);
}
