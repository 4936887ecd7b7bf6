#pragma once

/// An A/B test that the player takes part in, and the player's group in it.
struct ABTestIdType {
  int abTestId = 0;
  int abTestType = 0;
};
