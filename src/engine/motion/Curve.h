#pragma once
#include <span>
#include <vector>

#include "engine/core/Values.h"

namespace engine {

struct CurveKey {
  float time = 0, value = 0, slopeIn = 0, slopeOut = 0;
  bool operator==(const CurveKey&) const = default;
};

/// Returns the curve's value at this time. The keys must be sorted by time.
float CurveAt(std::span<const CurveKey> keys, float time);

/// Values over time. They are cubic between the keys, and constant before the first and after the last key. An infinite
/// slope keeps a key's value until the next key. A curve without keys is the straight line from (0, 0) to (1, 1), so
/// that its length is never 0.
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys) { SetKeys(std::move(keys)); }
  float At(float time) const { return CurveAt(_keys, time); }
  /// Returns the time of the last key.
  float Length() const { return _keys.empty() ? 1 : _keys.back().time; }
  float LastValue() const { return _keys.empty() ? 1 : _keys.back().value; }
  const std::vector<CurveKey>& Keys() const { return _keys; }
  void SetKeys(std::vector<CurveKey> keys);
  bool operator==(const Curve&) const = default;

 private:
  AUTHORED std::vector<CurveKey> _keys;
};

}  // namespace engine
