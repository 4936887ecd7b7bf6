#pragma once
#include "engine/core/Random.h"
#include "engine/core/objects/Component.h"
#include "engine/draw/particles/ParticleModules.h"

namespace engine {

struct Particle {
  Vector3 place;     // in the space of the system
  Vector3 velocity;  // its own, with what it has fallen
  Vector3 flow;      // how it really moves
  Vector3 size;      // at birth
  Vector3 angles;
  Colour colour;  // at birth
  float age = 0;
  float lifetime = 0;
  uint32_t seed = 0;

  float AgeShare() const { return age / lifetime; }
  /// Where it keeps between the two ends of a value; each value has a number of its own.
  float Share(uint32_t value) const;
};

/// Small pictures that are born, move and fade; a ParticleDrawing on the same object shows them, and comes along. An
/// object holds one system. Switching it off takes its particles away, switching it on starts it anew.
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

  /// Goes on after a pause, else begins anew; one that is sending already just goes on.
  void Play(bool withChildren = true);
  void Pause(bool withChildren = true);
  /// Nothing more is born; what lives runs out, or goes at once.
  void Stop(bool withChildren = true, bool clear = false);
  void Clear(bool withChildren = true);
  /// At once, also while it is stopped.
  void Emit(int count);
  /// Has particles, or will.
  bool IsAlive(bool withChildren = true) const;
  /// Particles are being born.
  bool Sending() const { return _sending; }
  bool Paused() const { return _paused; }
  const std::vector<Particle>& Particles() const { return _particles; }

  /// Moves it by hand.
  void Advance(float seconds);
  /// The frame's step of all that are on.
  static void StepAll();

  /// From the space of its particles to the world, as its object stands now.
  Matrix ToWorld() const;
  /// What enlarges the effect.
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
  Emitter Here() const;
  void Seed();
  void Begin();
  void MakeRoom();
  void Prewarm();
  void Step(float seconds);
  bool Move(Particle& particle, float seconds) const;
  Vector3 Seen(Vector3 direction, ParticleSpace from) const;
  float TurnSign(const Particle& particle) const;
  void Send(float seconds);
  void SendBetween(float from, float to, float left);
  void SendBurst(const ParticleBurst& burst, float from, float to, float left);
  void Bear(float age);
  /// Where this round stands, from 0 to 1.
  float RoundShare() const;

  std::vector<Particle> _particles;  // the oldest first
  Random _random{0};
  bool _seeded = false;
  bool _sending = false;
  bool _paused = false;
  float _time = 0;    // of this round; negative during the start delay
  float _owed = 0;    // the part of a particle that is due
  float _spread = 0;  // where on its arc the last one was born, from 0 to 1
  Emitter _emitter;   // the object, as it is now
  Vector3 _before;    // where it was in the step before
  Vector3 _drift;     // how fast it moves
};

}  // namespace engine
