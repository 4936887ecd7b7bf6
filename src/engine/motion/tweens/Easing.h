#pragma once
#include "engine/core/Maths.h"
#include "engine/core/Recycler.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class EaseKind : uint8_t { Default, Linear, SineIn, SineOut, SineInOut, QuadOut, CubicInOut, CircleOut };

/// A kind, or its own copy of a curve.
class Ease {
 public:
  Ease(EaseKind kind) : _kind(kind) {}
  Ease(const Curve& curve) : _kind(EaseKind::Linear), _keys(curve.Keys().begin(), curve.Keys().end()) {}
  /// The share of the way at a share of the time. A curve is read over its whole length and may leave 0 to 1.
  float At(float share) const;

 private:
  EaseKind _kind;
  RecycledList<CurveKey> _keys;
};

/// Where nobody names one, the whole program moves by this.
constexpr EaseKind UsualEase = EaseKind::QuadOut;

/// Critically damped approach; the caller keeps the velocity. Equal paths at every frame rate: a step of 0 changes
/// nothing, a smoothing time of 0 arrives at once.
float SmoothDamp(float from, float to, float& velocity, float smoothingTime, float step);
Vector2 SmoothDamp(Vector2 from, Vector2 to, Vector2& velocity, float smoothingTime, float step);
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothingTime, float step);
/// This step's displacement of something that is slowed down.
float Dampen(float& velocity, float strength, float step);
Vector3 Dampen(Vector3& velocity, float strength, float step);
/// Covers the share 1 − e^(−strength × step) of the way.
float SpringTowards(float from, float to, float strength, float step);
Vector3 SpringTowards(Vector3 from, Vector3 to, float strength, float step);

}  // namespace engine
