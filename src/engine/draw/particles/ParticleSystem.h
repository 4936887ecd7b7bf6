#pragma once
#include "engine/core/Random.h"
#include "engine/core/objects/Component.h"
#include "engine/draw/particles/ParticleModules.h"

namespace engine {

struct Particle {
  Vector3 place;     // in local or world space: see MainModule::space
  Vector3 velocity;  // start velocity, plus the effect of gravity
  Vector3 flow;      // current velocity, with the effects of all modules
  Vector3 size;      // size at the start
  Vector3 angles;
  Colour colour;  // colour at the start
  float age = 0;
  float lifetime = 0;
  uint32_t seed = 0;

  float AgeShare() const { return age / lifetime; }
  /// Returns a random number from 0 to 1, which selects a value from a range. It stays the same during the particle's
  /// life. `value` identifies the range, so that the random numbers of different ranges are independent.
  float RandomShare(uint32_t value) const;
};

/// Creates particles and moves them. A ParticleDrawing on the same object draws them, and is added automatically. An
/// object can have only one particle system. Disabling the system removes its particles. Enabling it starts it from the
/// beginning, if `playsByItself` is set.
class ParticleSystem : public Component {
 public:
  MainModule main;
  EmissionModule emission;
  ShapeModule shape;
  VelocityModule velocity;
  VelocityLimitModule velocityLimit;
  InheritVelocityModule inheritVelocity;
  ForceModule force;
  ExternalForcesModule externalForces;
  ColourModule colour;
  ColourBySpeedModule colourBySpeed;
  SizeModule size;
  SizeBySpeedModule sizeBySpeed;
  RotationModule rotation;
  RotationBySpeedModule rotationBySpeed;
  SheetModule sheet;

  /// Continues after a pause. Otherwise starts from the beginning, unless the system is already creating particles.
  void Play(bool withChildren = true);
  void Pause(bool withChildren = true);
  /// Creates no more particles. Existing ones stay until their lifetime ends, or are removed immediately if `clear` is
  /// true.
  void Stop(bool withChildren = true, bool clear = false);
  void Clear(bool withChildren = true);
  /// Creates particles immediately, even if the system is stopped.
  void Emit(int count);
  /// Returns true if there are particles, or the system will still create some.
  bool IsAlive(bool withChildren = true) const;
  /// True from Play() until the system creates no more particles.
  bool Sending() const { return _sending; }
  bool Paused() const { return _paused; }
  const std::vector<Particle>& Particles() const { return _particles; }

  /// Simulates this many seconds. StepAll() calls this in each frame.
  void Advance(float seconds);
  /// Called once per frame: simulates all active systems.
  static void StepAll();

  /// Returns the matrix from the particles' space to world space, for the object's current position.
  Matrix ToWorld() const;
  /// The scale of the effect, as MainModule::scaling selects it.
  Vector3 Scale() const;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct Emitter {
    Vector3 place;
    Quaternion rotation;
    Vector3 scale;
    Matrix toWorld;
  };
  Emitter CurrentEmitter() const;
  void Seed();
  void Begin();
  void ReserveParticles();
  void Prewarm();
  void Step(float seconds);
  /// Returns false if the particle's lifetime is over.
  bool Move(Particle& particle, float seconds) const;
  Vector3 ToParticleSpace(Vector3 direction, ParticleSpace from) const;
  float TurnSign(const Particle& particle) const;
  void Send(float seconds);
  void EmitBetween(float from, float to, float secondsLeft);
  void EmitBurst(const ParticleBurst& burst, float from, float to, float secondsLeft);
  void CreateParticle(float age);
  /// Returns the position in the current loop, from 0 to 1.
  float LoopProgress() const;

  std::vector<Particle> _particles;  // the oldest first
  Random _random{0};
  bool _seeded = false;
  bool _sending = false;
  bool _paused = false;
  float _time = 0;              // seconds in the current loop; negative during the start delay
  float _pendingParticles = 0;  // particles that are due, but not created yet; a fraction below 1 after each step
  float _arcPosition = 0;       // where on the shape's arc the last particle started, 0 to 1
  Emitter _emitter;             // the object's current position and size
  Vector3 _lastPosition;        // the object's position in the last step
  Vector3 _drift;               // the object's velocity
};

}  // namespace engine
