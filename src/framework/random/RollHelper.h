#pragma once
#include "framework/random/IRandomGenerator.h"

/// Repeated random choices with the same probabilities.
class RollHelper {
 public:
  explicit RollHelper(std::vector<float> probs);
  explicit RollHelper(float prob);

  /// Returns the index of the first cumulative probability greater than num, or -1.
  int FetchIndex(float num) const;
  int RollIndex(IRandomGenerator& generator) const;
  /// Scales the probabilities so that their sum is 1. With a smaller sum, RollIndex() sometimes returns -1.
  void NormalizeProbs();
  float GetTotalProb() const;

 private:
  std::vector<float> _probList;  // cumulative sums
};
