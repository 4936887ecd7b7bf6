#pragma once
#include "framework/random/IRandomGenerator.h"

/// Linear congruential generator for everything that a replay of a level must repeat. Saved levels contain its state,
/// so its sequence must never change. So keep the unusual modulus, too.
class LCG : public IRandomGenerator {
 public:
  using SaveSeedDelegate = Callback<void(uint32_t)>;

  LCG() = default;
  explicit LCG(SaveSeedDelegate callback);

  PROPERTY uint32_t Seed() const { return _seed; }
  /// Doesn't change the next random numbers, which only depend on LastValue().
  void SetSeed(uint32_t value) { _seed = value; }
  PROPERTY uint32_t LastValue() const { return _lastValue; }
  void SetLastValue(uint32_t value) { _lastValue = value; }

  void InitState(uint32_t seed, uint32_t lastValue) override;
  uint32_t NextUInt() override;
  /// Returns a random number from 0 to maxValue - 1. If maxValue is 0, the range is not limited.
  uint32_t NextUInt(uint32_t maxValue) override;
  /// Returns a random number from 0 to 2147483646.
  int NextInt() override;
  double NextDouble() override;
  /// Returns a random number from 0 to 1. The result can be exactly 1, because the highest values are rounded up.
  float NextFloat() override;
  float NextFloat(float min, float max) override;
  /// Calls the callback that the constructor received, if there is one. Each new random number is passed to it.
  void TrySaveSeed(uint32_t seed);
  void Dump() override;

 private:
  static constexpr uint32_t _multiplier = 1103515245;
  static constexpr uint32_t _increment = 12345;
  static constexpr uint32_t _modulus = 4294967295;

  SaveSeedDelegate _saveSeedCallback;
  uint32_t _seed = 0;
  uint32_t _lastValue = 0;
  int _count = 0;
};
