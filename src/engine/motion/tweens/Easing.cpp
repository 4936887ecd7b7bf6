#include "engine/motion/tweens/Easing.h"

#include <tweeny/tweeny.h>

namespace engine {
namespace {

float EasedProgress(EaseKind kind, float share) {
  using namespace tweeny;
  switch (kind) {
    case EaseKind::Default:
      return EasedProgress(DefaultEase, share);
    case EaseKind::Linear:
      return share;
    case EaseKind::SineIn:
      return easing::sinusoidalIn.run(share, 0.0f, 1.0f);
    case EaseKind::SineOut:
      return easing::sinusoidalOut.run(share, 0.0f, 1.0f);
    case EaseKind::SineInOut:
      return easing::sinusoidalInOut.run(share, 0.0f, 1.0f);
    case EaseKind::QuadOut:
      return easing::quadraticOut.run(share, 0.0f, 1.0f);
    case EaseKind::CubicInOut:
      return easing::cubicInOut.run(share, 0.0f, 1.0f);
    case EaseKind::CircleOut:
      return easing::circularOut.run(share, 0.0f, 1.0f);
  }
  return share;
}

}  // namespace

float Ease::At(float share) const {
  if (!_keys.empty()) return CurveAt(_keys, _keys.back().time * share);
  if (share <= 0 || share >= 1) return std::clamp(share, 0.0f, 1.0f);  // exact ends, without rounding errors
  return EasedProgress(_kind, share);
}

float SmoothDamp(float from, float to, float& velocity, float smoothingTime, float step) {
  if (step <= 0) return from;
  if (smoothingTime <= 0) {
    velocity = 0;
    return to;
  }
  float frequency = 2 / smoothingTime, decay = std::exp(-frequency * step);
  float away = from - to, push = velocity + frequency * away;
  velocity = (velocity - frequency * push * step) * decay;
  return to + (away + push * step) * decay;
}
Vector2 SmoothDamp(Vector2 from, Vector2 to, Vector2& velocity, float smoothingTime, float step) {
  return {SmoothDamp(from.x, to.x, velocity.x, smoothingTime, step),
          SmoothDamp(from.y, to.y, velocity.y, smoothingTime, step)};
}
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothingTime, float step) {
  return {SmoothDamp(from.x, to.x, velocity.x, smoothingTime, step),
          SmoothDamp(from.y, to.y, velocity.y, smoothingTime, step),
          SmoothDamp(from.z, to.z, velocity.z, smoothingTime, step)};
}

float DampVelocityAndGetDistance(float& velocity, float strength, float step) {
  if (strength <= 0) return velocity * step;
  float lost = 1 - std::exp(-strength * step), moved = velocity * lost / strength;
  velocity -= velocity * lost;
  return moved;
}
Vector3 DampVelocityAndGetDistance(Vector3& velocity, float strength, float step) {
  return {DampVelocityAndGetDistance(velocity.x, strength, step),
          DampVelocityAndGetDistance(velocity.y, strength, step),
          DampVelocityAndGetDistance(velocity.z, strength, step)};
}

float DecayTowards(float from, float to, float strength, float step) {
  return from + (to - from) * (1 - std::exp(-strength * step));
}
Vector3 DecayTowards(Vector3 from, Vector3 to, float strength, float step) {
  return from + (to - from) * (1 - std::exp(-strength * step));
}

}  // namespace engine
