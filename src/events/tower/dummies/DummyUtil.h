#pragma once

class DummyBase;
class DummyStateBase;

/// Draws what a resident does next.
class DummyUtil {
 public:
  /// Of going from that state to each; the usual ones where his row has none.
  static std::vector<int> GetWeightConfigs(const DummyBase& dummy, int stateCode);
  static int GetWeightConfig(const DummyBase& dummy, int stateCode);
  static const DummyStateBase& GetRandomStateFrom(const std::vector<int>& weights);

  static const std::vector<int> NormalStates;
};
