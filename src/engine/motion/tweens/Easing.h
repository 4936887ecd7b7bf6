#pragma once
#include "engine/core/Maths.h"
#include "engine/core/Recycler.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class EaseKind : uint8_t { Default, Linear, SineIn, SineOut, SineInOut, QuadOut, CubicInOut, CircleOut };

/// An easing function: one of EaseKind, or a copy of a curve.
class Ease {
 public:
  Ease(EaseKind kind) : _kind(kind) {}
  Ease(const Curve& curve) : _kind(EaseKind::Linear), _keys(curve.Keys().begin(), curve.Keys().end()) {}
  /// Returns the eased progress for a fraction of the time. A curve is stretched over the whole time, and may return
  /// values outside 0 to 1.
  float At(float share) const;

 private:
  EaseKind _kind;
  RecycledList<CurveKey> _keys;
};

/// The easing of all tweens that don't set another one.
constexpr EaseKind DefaultEase = EaseKind::QuadOut;

/// Moves towards a target with critical damping. The caller stores the velocity. The path is the same at every frame
/// rate. A step of 0 changes nothing, and a smoothing time of 0 arrives immediately.
float SmoothDamp(float from, float to, float& velocity, float smoothingTime, float step);
Vector2 SmoothDamp(Vector2 from, Vector2 to, Vector2& velocity, float smoothingTime, float step);
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothingTime, float step);
/// Reduces the velocity, and returns the distance that was moved in this step.
float DampVelocityAndGetDistance(float& velocity, float strength, float step);
Vector3 DampVelocityAndGetDistance(Vector3& velocity, float strength, float step);
/// Moves by the fraction 1 − e^(−strength × step) of the distance.
float DecayTowards(float from, float to, float strength, float step);
Vector3 DecayTowards(Vector3 from, Vector3 to, float strength, float step);

}  // namespace engine
