#include "engine/draw/particles/ParticleSystem.h"

#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"
#include "engine/core/time/Clock.h"
#include "engine/draw/particles/ParticleDrawing.h"
#include "engine/motion/Actives.h"

namespace engine {
namespace {

constexpr float EarthGravity = 9.81f;

Actives<ParticleSystem>& All() {
  static Actives<ParticleSystem> all;
  return all;
}

/// Calls `step` for the particle system of this object. With `withChildren`, also for those of all active objects below
/// it.
template <class F>
void ForEachSystem(const SceneObject& object, bool withChildren, F step) {
  if (Ref<ParticleSystem> system = object.Get<ParticleSystem>()) step(*system);
  for (int i = 0; withChildren && i < object.ChildCount(); ++i)
    if (Ref<SceneObject> child = object.Child(i); child && child->Active()) ForEachSystem(*child, true, step);
}

Vector3 Scaled(Vector3 a, Vector3 by) { return {a.x * by.x, a.y * by.y, a.z * by.z}; }

}  // namespace

float Particle::RandomShare(uint32_t value) const {
  uint32_t mixed = (seed + value * 0x9e3779b9u) * 0x85ebca6bu;
  mixed = (mixed ^ (mixed >> 13)) * 0xc2b2ae35u;
  return static_cast<float>((mixed ^ (mixed >> 16)) >> 8) / static_cast<float>((1 << 24) - 1);
}

void ParticleSystem::OnWake() {
  if (Object()->Get<ParticleSystem>() == this) {
    Object()->GetOrAdd<ParticleDrawing>();
    return;
  }
  Log::Error(Object().Get(), "has a particle system already");
  SetEnabled(false);
  // The object already has a particle system and can't have another. This call makes all references to the new system
  // null, so the caller of Add() gets null.
  MarkDestroyed();
}

void ParticleSystem::OnEnabled() {
  All().Add(*this);
  if (main.playsByItself) Play(false);
}

void ParticleSystem::OnDisabled() {
  All().Remove(*this);
  _sending = _paused = false;
  _particles.clear();
}

void ParticleSystem::Play(bool withChildren) {
  ForEachSystem(*Object(), withChildren, [](ParticleSystem& one) {
    one._paused = false;
    if (!one._sending && one.ActiveAndEnabled()) one.Begin();
  });
}

void ParticleSystem::Pause(bool withChildren) {
  ForEachSystem(*Object(), withChildren, [](ParticleSystem& one) { one._paused = one.IsAlive(false); });
}

void ParticleSystem::Stop(bool withChildren, bool clear) {
  ForEachSystem(*Object(), withChildren, [clear](ParticleSystem& one) {
    one._sending = one._paused = false;
    if (clear) one._particles.clear();
  });
}

void ParticleSystem::Clear(bool withChildren) {
  ForEachSystem(*Object(), withChildren, [](ParticleSystem& one) { one._particles.clear(); });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
  bool alive = false;
  ForEachSystem(*Object(), withChildren,
                [&alive](const ParticleSystem& one) { alive = alive || one._sending || !one._particles.empty(); });
  return alive;
}

void ParticleSystem::StepAll() {
  All().Each("a particle system", [](ParticleSystem& one) {
    if (!one.IsDestroyed()) one.Advance(one.main.realTime ? Clock::RealDelta() : Clock::Delta());
  });
}

void ParticleSystem::Advance(float seconds) {
  // With a high `timeScale`, a step simulates at most this many seconds.
  constexpr float LongestRush = 5;
  if (_paused || (!_sending && _particles.empty())) return;
  Step(std::min(seconds * main.timeScale, std::max(seconds, LongestRush)));
}

void ParticleSystem::Step(float seconds) {
  if (seconds <= 0) return;
  _emitter = CurrentEmitter();
  _drift = (_emitter.place - std::exchange(_lastPosition, _emitter.place)) / seconds;
  std::erase_if(_particles, [&](Particle& particle) { return !Move(particle, seconds); });
  if (_sending) Send(seconds);
}

bool ParticleSystem::Move(Particle& particle, float seconds) const {
  enum : uint32_t { Gravity = 1, X, Y, Z, Factor, TurnX, TurnY, TurnZ };
  particle.age += seconds;
  if (particle.age >= particle.lifetime) return false;
  float share = particle.AgeShare();
  auto value = [&](const NumberRange& range, uint32_t which) { return range.At(share, particle.RandomShare(which)); };

  float fall = value(main.gravity, Gravity) * EarthGravity * seconds;
  if (fall != 0) particle.velocity += ToParticleSpace({0, -fall, 0}, ParticleSpace::World);
  particle.flow = particle.velocity;
  if (velocity.on) {
    Vector3 more(value(velocity.x, X), value(velocity.y, Y), value(velocity.z, Z));
    particle.flow = (particle.flow + ToParticleSpace(more, velocity.space)) * value(velocity.speedFactor, Factor);
  }
  particle.place += particle.flow * seconds;
  if (rotation.on) {
    Vector3 turn(0, 0, value(rotation.z, TurnZ));
    if (rotation.separateAxes) {
      turn.x = value(rotation.x, TurnX);
      turn.y = value(rotation.y, TurnY);
    }
    particle.angles += turn * (TurnSign(particle) * seconds);
  }
  return true;
}

float ParticleSystem::TurnSign(const Particle& particle) const {
  constexpr uint32_t Sign = 100;
  return particle.RandomShare(Sign) < main.turnsOtherWay ? -1.0f : 1.0f;
}

/// Converts a direction from local or world space to the space of the particles. It is scaled with the effect, so that
/// a larger effect has the same shape.
Vector3 ParticleSystem::ToParticleSpace(Vector3 direction, ParticleSpace from) const {
  if (main.space == ParticleSpace::World)
    return from == ParticleSpace::World ? Scaled(direction, _emitter.scale) : _emitter.toWorld.Direction(direction);
  return from == ParticleSpace::World ? _emitter.rotation.Inverse() * direction : direction;
}

Vector3 ParticleSystem::Scale() const {
  if (main.scaling == ParticleScaling::Tree) return GetTransform()->WorldScale();
  return main.scaling == ParticleScaling::Local ? GetTransform()->LocalScale() : Vector3(1, 1, 1);
}

ParticleSystem::Emitter ParticleSystem::CurrentEmitter() const {
  Emitter here{GetTransform()->Position(), GetTransform()->Rotation(), Scale(), {}};
  here.toWorld = Matrix::Of(here.place, here.rotation, here.scale);
  return here;
}

Matrix ParticleSystem::ToWorld() const {
  return main.space == ParticleSpace::World ? Matrix() : CurrentEmitter().toWorld;
}

}  // namespace engine
