#pragma once
#include <cstdint>

/// A pseudo-random generator. After InitState() with the same values, it returns the same sequence again.
class IRandomGenerator {
 public:
  virtual ~IRandomGenerator() = default;
  virtual void InitState(uint32_t seed, uint32_t lastValue) = 0;
  virtual uint32_t NextUInt() = 0;
  virtual uint32_t NextUInt(uint32_t maxValue) = 0;
  virtual int NextInt() = 0;
  virtual double NextDouble() = 0;
  virtual float NextFloat() = 0;
  virtual float NextFloat(float min, float max) = 0;
  virtual void Dump() = 0;
};
