#pragma once

class DummyBase;
class DummyStateBase;

/// Chooses a resident's next state at random.
class DummyUtil {
 public:
  /// Returns the weights of all states that can follow `stateCode`. Returns NormalStates if the config sheet has no
  /// weights for this resident and floor.
  static std::vector<int> GetWeightConfigs(const DummyBase& dummy, int stateCode);
  static int GetWeightConfig(const DummyBase& dummy, int stateCode);
  static const DummyStateBase& GetRandomStateFrom(const std::vector<int>& weights);

  static const std::vector<int> NormalStates;
};
