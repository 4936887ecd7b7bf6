#pragma once
#include "framework/RuntimeSingleton.h"
#include "puzzle/play/levels/LevelData.h"

/// Replaces the weights of a board's colours after a certain number of moves. Each further move uses the next entry of
/// StepProps; after the last entry, the list starts again.
class DynamicDropConfiguration : public RuntimeSingleton<DynamicDropConfiguration> {
 public:
  struct StepRate {
    std::vector<float> Prop;  // one weight for each colour of the board whose own weight is above 0
  };
  struct DropRate {
    int ColorNum = 0;
    std::vector<StepRate> StepProps;
  };

  float GetCalculatedWeight(const std::vector<LevelData::DropProp>& list, int index) const;

  std::vector<DropRate> ReplaceDropRates;
};
