#pragma once
#include "framework/random/IRandomGenerator.h"

/// Weighted rolls with the same weights again and again.
class RollHelper {
 public:
  explicit RollHelper(std::vector<float> probs);
  explicit RollHelper(float prob);

  /// The first entry above num, or -1.
  int FetchIndex(float num) const;
  int RollIndex(IRandomGenerator& generator) const;
  /// Stretches the weights so that one of them always comes.
  void NormalizeProbs();
  float GetTotalProb() const;

 private:
  std::vector<float> _probList;  // cumulative
};
