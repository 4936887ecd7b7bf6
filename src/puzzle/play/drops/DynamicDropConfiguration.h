#pragma once
#include "framework/RuntimeSingleton.h"
#include "puzzle/play/levels/LevelData.h"

/// Weights that replace those of a board's colours after some moves, another table with each move.
class DynamicDropConfiguration : public RuntimeSingleton<DynamicDropConfiguration> {
 public:
  struct StepRate {
    std::vector<float> Prop;  // for the colours that have a weight, in their order
  };
  struct DropRate {
    int ColorNum = 0;
    std::vector<StepRate> StepProps;
  };

  float GetCalculatedWeight(const std::vector<LevelData::DropProp>& list, int index) const;

  std::vector<DropRate> ReplaceDropRates;
};
