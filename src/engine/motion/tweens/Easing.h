#pragma once
#include <variant>

#include "engine/core/Maths.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class EaseKind : uint8_t { Default, Linear, SineIn, SineOut, SineInOut, QuadOut, CubicInOut, CircleOut };
using Ease = std::variant<EaseKind, Curve>;

/// Where nobody names one, the whole program moves by this.
constexpr EaseKind UsualEase = EaseKind::QuadOut;

/// The share of the way at a share of the time. A curve is read over its whole length and may leave 0 to 1.
float Eased(const Ease& ease, float share);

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
