#include "framework/random/RollHelper.h"

#include "framework/random/RandomUtility.h"

RollHelper::RollHelper(std::vector<float> probs) : _probList(RandomUtility::InitProbList(probs)) {}

RollHelper::RollHelper(float prob) : _probList{prob} {}

int RollHelper::FetchIndex(float num) const { return RandomUtility::FetchIndex(num, _probList); }

int RollHelper::RollIndex(IRandomGenerator& generator) const { return FetchIndex(generator.NextFloat()); }

void RollHelper::NormalizeProbs() {
  float r = 1 / GetTotalProb();
  for (float& prob : _probList) prob *= r;
}

float RollHelper::GetTotalProb() const { return _probList.at(_probList.size() - 1); }
