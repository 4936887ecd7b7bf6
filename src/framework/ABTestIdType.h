#pragma once

/// One test that the player takes part in, and the group in it.
struct ABTestIdType {
  int abTestId = 0;
  int abTestType = 0;
};
