#include "framework/random/LCG.h"

#include "engine/core/Log.h"

LCG::LCG(SaveSeedDelegate callback) : _saveSeedCallback(std::move(callback)) {}

void LCG::InitState(uint32_t seed, uint32_t lastValue) {
  _seed = seed;
  _lastValue = lastValue;
}

uint32_t LCG::NextUInt() {
  ++_count;
  _lastValue = (_lastValue * _multiplier + _increment) % _modulus;
  TrySaveSeed(_lastValue);
  return _lastValue;
}

uint32_t LCG::NextUInt(uint32_t maxValue) {
  uint32_t value = NextUInt();
  return maxValue == 0 ? value : value % maxValue;
}

int LCG::NextInt() { return static_cast<int>(NextUInt() % 2147483647u); }

double LCG::NextDouble() { return NextUInt() / 4294967295.0; }

float LCG::NextFloat() { return static_cast<float>(NextUInt()) * 0x1p-32f; }

float LCG::NextFloat(float min, float max) { return (max - min) * NextFloat() + min; }

void LCG::TrySaveSeed(uint32_t seed) {
  if (_saveSeedCallback) _saveSeedCallback(seed);
}

void LCG::Dump() { Log::Warning("seed{0}, last{1}, count {2}", _seed, _lastValue, _count); }
