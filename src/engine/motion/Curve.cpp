#include "engine/motion/Curve.h"

namespace engine {

void Curve::SetKeys(std::vector<CurveKey> keys) {
  _keys = std::move(keys);
  std::ranges::stable_sort(_keys, {}, &CurveKey::time);
}

float CurveAt(std::span<const CurveKey> keys, float time) {
  if (keys.empty()) return std::clamp(time, 0.0f, 1.0f);
  auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
  if (next == keys.begin()) return next->value;
  const CurveKey& a = next[-1];
  if (next == keys.end()) return a.value;
  const CurveKey& b = *next;
  if (std::isinf(a.slopeOut) || std::isinf(b.slopeIn)) return a.value;

  float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  return a.value * (2 * t3 - 3 * t2 + 1) + a.slopeOut * length * (t3 - 2 * t2 + t) + b.value * (3 * t2 - 2 * t3) +
         b.slopeIn * length * (t3 - t2);
}

}  // namespace engine
