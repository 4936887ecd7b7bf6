// This file creates particles: it decides when and where they start.
#include <numbers>

#include "engine/core/objects/Transform.h"
#include "engine/draw/particles/ParticleSystem.h"

namespace engine {
namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;
constexpr float MinLoopSeconds = 0.05f;
constexpr float ShortestInterval = 0.01f;

struct Start {
  Vector3 place, direction;
};

Vector3 RandomDirection(Random& random) {
  float z = random.NextFloat(-1, 1), flat = std::sqrt(1 - z * z);
  float angle = random.NextFloat(0, 2 * std::numbers::pi_v<float>);
  return {flat * std::cos(angle), flat * std::sin(angle), z};
}

/// Returns a random radius from 0 to 1, so that particles are evenly distributed over a disc (2 dimensions) or a ball
/// (3). With a thickness of 0 they are only at its edge.
float RandomRadius(Random& random, float thickness, int dimensions) {
  float power = static_cast<float>(dimensions), inner = 1 - std::clamp(thickness, 0.0f, 1.0f);
  return std::pow(random.NextFloat(std::pow(inner, power), 1), 1 / power);
}

/// Returns an angle in radians. In Spread mode, each angle follows the last one by the golden ratio, which distributes
/// any number of particles evenly.
float NextAngle(const ShapeModule& shape, Random& random, float& arcPosition) {
  constexpr float Golden = 0.618034f;
  arcPosition =
      shape.arcMode == ArcDistribution::Spread ? std::fmod(arcPosition + Golden, 1.0f) : random.NextFloat(0, 1);
  return arcPosition * shape.arc * Degree;
}

Start RandomStartInShape(const ShapeModule& shape, Random& random, float& arcPosition) {
  const Vector3 forward(0, 0, 1);
  switch (shape.kind) {
    case ParticleShape::Circle:
    case ParticleShape::Cone: {
      float around = NextAngle(shape, random, arcPosition), out = RandomRadius(random, shape.radiusThickness, 2);
      Vector3 outwards(std::cos(around), std::sin(around));
      if (shape.kind == ParticleShape::Circle) return {outwards * (out * shape.radius), outwards};
      float lean = shape.angle * Degree * out;
      return {outwards * (out * shape.radius), outwards * std::sin(lean) + forward * std::cos(lean)};
    }
    case ParticleShape::Box:
      return {{random.NextFloat(-0.5f, 0.5f), random.NextFloat(-0.5f, 0.5f), random.NextFloat(-0.5f, 0.5f)}, forward};
    case ParticleShape::Sphere:
    case ParticleShape::Hemisphere: {
      Vector3 outwards = RandomDirection(random);
      if (shape.kind == ParticleShape::Hemisphere) outwards.z = std::abs(outwards.z);
      return {outwards * (RandomRadius(random, shape.radiusThickness, 3) * shape.radius), outwards};
    }
    case ParticleShape::Edge:
      return {{random.NextFloat(-shape.radius, shape.radius), 0}, {0, 1}};
    default:
      return {{}, forward};
  }
}

Start RandomStart(const ShapeModule& shape, Random& random, float& arcPosition) {
  if (!shape.on) return {{}, {0, 0, 1}};
  Start start = RandomStartInShape(shape, random, arcPosition);
  if (shape.sphericalDirection > 0)
    start.direction = Vector3::Lerp(start.direction, start.place.Normalized(), shape.sphericalDirection).Normalized();
  if (shape.randomDirection > 0)
    start.direction = Vector3::Lerp(start.direction, RandomDirection(random), shape.randomDirection).Normalized();
  if (shape.randomPosition > 0) start.place += RandomDirection(random) * shape.randomPosition;
  Quaternion turn = Quaternion::FromAngles(shape.rotation);
  return {Matrix::Of(shape.position, turn, shape.scale).Point(start.place), turn * start.direction};
}

}  // namespace

void ParticleSystem::Seed() {
  // The seed is a counter and not the time, so that automated runs always show the same pictures.
  static uint64_t begun = 0;
  _random = Random(main.seedsItself ? ++begun : main.seed);
  _seeded = true;
}

/// Reserves memory for the number of particles that usually exist at the same time. This is called for the first
/// particle, not earlier, because most effects of a level stay in object pools and never play.
void ParticleSystem::ReserveParticles() {
  float usual = emission.rateOverTime.At(0, 1) * main.lifetime.At(0, 1) + 2;
  for (const ParticleBurst& burst : emission.bursts) usual += burst.count.At(0, 1);
  _particles.reserve(std::clamp(ToInt(usual), 0, std::max(main.mostParticles, 0)));
}

void ParticleSystem::Begin() {
  Seed();
  _sending = true;
  _pendingParticles = 0;
  _arcPosition = _random.NextFloat(0, 1);
  _lastPosition = (_emitter = CurrentEmitter()).place;
  _time = 0;
  if (main.loops && main.prewarms)
    Prewarm();
  else
    _time = -main.startDelay.At(0, _random.NextFloat(0, 1));
}

/// Simulates the longest lifetime of a particle, so that the system starts with all its particles. The simulation stops
/// exactly at the end of a loop, so that the visible effect begins with a new loop.
void ParticleSystem::Prewarm() {
  constexpr float Longest = 60, StepsASecond = 30, MaxSteps = 40;  // limited, because all steps run in one frame
  float length = std::min(main.lifetime.Greatest(), Longest), round = std::max(main.duration, MinLoopSeconds);
  _time = round - std::fmod(length, round);
  float steps = std::clamp(std::ceil(length * StepsASecond), 1.0f, MaxSteps);
  for (float i = 0; i < steps; ++i) Step(length / steps);
}

void ParticleSystem::Emit(int count) {
  if (!_seeded) Seed();
  _emitter = CurrentEmitter();
  while (count-- > 0) CreateParticle(0);
}

float ParticleSystem::LoopProgress() const {
  return std::clamp(_time / std::max(main.duration, MinLoopSeconds), 0.0f, 1.0f);
}

/// Creates the particles of one step. The step may go past the end of a loop, so this handles one loop after another.
void ParticleSystem::Send(float seconds) {
  while (seconds > 0 && _sending) {
    float from = _time, end = from < 0 ? 0 : std::max(main.duration, MinLoopSeconds);
    float secondsLeft = from + seconds - end;
    _time = secondsLeft < 0 ? from + seconds : end;
    if (from >= 0 && emission.on) EmitBetween(from, _time, std::max(secondsLeft, 0.0f));
    if (from >= 0 && secondsLeft >= 0) {
      _time = 0;
      _sending = main.loops;
    }
    seconds = secondsLeft;
  }
}

/// Creates the particles that are due between the times `from` and `to` of a loop. `secondsLeft`: seconds from `to` to
/// the end of the current step. Each new particle is moved at once for the time from its start to the end of the step.
void ParticleSystem::EmitBetween(float from, float to, float secondsLeft) {
  float length = to - from, most = static_cast<float>(std::max(main.mostParticles, 0));
  float rate = emission.rateOverTime.At(LoopProgress(), _random.NextFloat(0, 1)) +
               emission.rateOverDistance.At(LoopProgress(), _random.NextFloat(0, 1)) * _drift.Length();
  _pendingParticles = std::clamp(_pendingParticles + rate * length, 0.0f, most);
  float due = std::floor(_pendingParticles);
  _pendingParticles -= due;
  for (float i = 0.5f; i < due; ++i) CreateParticle(secondsLeft + length * (1 - i / due));
  for (const ParticleBurst& burst : emission.bursts) EmitBurst(burst, from, to, secondsLeft);
}

void ParticleSystem::EmitBurst(const ParticleBurst& burst, float from, float to, float secondsLeft) {
  float interval = std::max(burst.interval, ShortestInterval);
  int cycle = std::max(ToInt((from - burst.time) / interval) - 1, 0);
  for (; burst.cycles <= 0 || cycle < burst.cycles; ++cycle) {
    float at = burst.time + static_cast<float>(cycle) * interval;
    if (at >= to) return;
    if (at < from) continue;
    for (int count = ToInt(burst.count.At(LoopProgress(), _random.NextFloat(0, 1))); count > 0; --count)
      CreateParticle(secondsLeft + to - at);
  }
}

void ParticleSystem::CreateParticle(float age) {
  if (std::ssize(_particles) >= main.mostParticles) return;
  auto value = [this](const NumberRange& range) { return range.At(LoopProgress(), _random.NextFloat(0, 1)); };
  Particle born;
  born.seed = static_cast<uint32_t>(_random.NextInt(0, std::numeric_limits<int>::max()));
  born.lifetime = value(main.lifetime);
  born.colour = main.colour.At(LoopProgress(), _random.NextFloat(0, 1));
  if (main.sizePerAxis)
    born.size = {value(main.sizeX), value(main.sizeY), value(main.sizeZ)};
  else
    born.size = Vector3(1, 1, 1) * value(main.size);
  if (main.rotationPerAxis)
    born.angles = {value(main.rotationX), value(main.rotationY), value(main.rotationZ)};
  else
    born.angles.z = value(main.rotation);
  born.angles = born.angles * TurnSign(born);

  Start start = RandomStart(shape, _random, _arcPosition);
  born.place = start.place;
  if (main.scaling == ParticleScaling::Shape)
    born.place = Matrix::Of({}, {}, GetTransform()->WorldScale()).Point(born.place);
  born.velocity = start.direction * value(main.speed);
  if (main.space == ParticleSpace::World) {
    born.place = _emitter.toWorld.Point(born.place) - _drift * age;
    born.velocity = _emitter.toWorld.Direction(born.velocity);
  }
  if (!Move(born, age)) return;
  if (_particles.empty()) ReserveParticles();
  _particles.push_back(born);
}

}  // namespace engine
