// The settings of a particle system, in groups. Prefabs, scripts and C++ code can set them. Prefabs may contain the
// numbers of enumerators, so don't reorder them. Directions are in the object's local space, and angles in degrees.
#pragma once
#include <vector>

#include "engine/draw/particles/ColourRange.h"
#include "engine/draw/particles/NumberRange.h"

namespace engine {

enum class ParticleSpace : uint8_t { Local, World };
/// Which scale changes the size of the effect. Tree: the object's scale times that of all its parents. Local: only the
/// object's own scale. Shape: the same scale as Tree, but only for the positions where particles start, not for the
/// particles' size.
enum class ParticleScaling : uint8_t { Tree, Local, Shape };
enum class EmitterVelocity : uint8_t { Place, Body };

/// Curves for the start values of particles, such as `speed`, use the time of the system: 0 to 1 in each loop.
struct MainModule {
  float duration = 5;
  bool loops = true;
  bool prewarms = false;  // starts as if it had already run for a long time; needs `loops`
  NumberRange startDelay;
  NumberRange lifetime = 5;
  NumberRange speed = 5;
  bool sizePerAxis = false;
  NumberRange size = 1;
  NumberRange sizeX = 1;
  NumberRange sizeY = 1;
  NumberRange sizeZ = 1;
  bool rotationPerAxis = false;
  NumberRange rotation;
  NumberRange rotationX;
  NumberRange rotationY;
  NumberRange rotationZ;
  float turnsOtherWay = 0;  // share of the particles that rotate the other way
  ColourRange colour;
  NumberRange gravity;  // 1 is the gravity of the earth
  ParticleSpace space = ParticleSpace::Local;
  float timeScale = 1;
  bool realTime = false;
  ParticleScaling scaling = ParticleScaling::Local;
  bool playsByItself = true;
  int mostParticles = 1000;
  EmitterVelocity emitterVelocity = EmitterVelocity::Place;
  bool seedsItself = true;
  uint32_t seed = 0;  // used when the system starts, unless `seedsItself` is set
};

struct ParticleBurst {
  float time = 0;
  NumberRange count = 30;
  int cycles = 1;  // number of bursts; 0: they repeat without end
  float interval = 0.01f;
};

struct EmissionModule {
  bool on = true;
  NumberRange rateOverTime = 10;
  NumberRange rateOverDistance;
  std::vector<ParticleBurst> bursts;
};

/// Where particles start, and their first direction. Cone: opens along the object's forward direction. Point and Box:
/// forward. Circle: in the x-y plane, outwards. Edge: on a line along x, upwards. Sphere and Hemisphere: outwards.
/// Donut and Mesh are not supported yet and work like Point.
enum class ParticleShape : uint8_t { Point, Circle, Cone, Box, Sphere, Hemisphere, Edge, Donut, Mesh };
/// How particles are distributed around a circle or cone. Spread: evenly, for any number of particles. Loop and
/// PingPong are not supported yet and work like Random.
enum class ArcDistribution : uint8_t { Random, Loop, PingPong, Spread };
enum class ShapeMesh : uint8_t { Corner, Edge, Triangle };

struct ShapeModule {
  bool on = true;
  ParticleShape kind = ParticleShape::Cone;
  Vector3 position;
  Vector3 rotation;
  Vector3 scale{1, 1, 1};
  float radius = 1;
  float radiusThickness = 1;  // 0: only at the edge; 1: everywhere inside
  float angle = 25;
  float arc = 360;
  ArcDistribution arcMode = ArcDistribution::Random;
  float randomDirection = 0;
  float sphericalDirection = 0;
  float randomPosition = 0;
  // The settings below are stored, but have no effect yet.
  ArcDistribution radiusMode = ArcDistribution::Random;
  NumberRange radiusSpeed = 1;
  float radiusSpread = 0;
  float length = 5;
  NumberRange arcSpeed = 1;
  float arcSpread = 0;
  float donutRadius = 0.2f;
  Vector3 boxThickness;
  bool alignsToDirection = false;
  float normalOffset = 0;
  ShapeMesh meshPart = ShapeMesh::Corner;
  bool usesMeshColours = true;
  bool usesMeshMaterial = false;
  int meshMaterial = 0;
};

struct VelocityModule {
  bool on = false;
  NumberRange x;
  NumberRange y;
  NumberRange z;
  ParticleSpace space = ParticleSpace::Local;
  NumberRange speedFactor = 1;
};

struct ColourModule {
  bool on = false;
  ColourRange colour;
};

/// The size over the particle's lifetime, as a factor. If `separateAxes` is false, `x` is used for all axes.
struct SizeModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x = Curve();
  NumberRange y = Curve();
  NumberRange z = Curve();
};

/// The rotation over the particle's lifetime, in degrees per second. If `separateAxes` is false, only `z` is used.
struct RotationModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x;
  NumberRange y;
  NumberRange z = 45;
};

enum class SheetPart : uint8_t { Whole, Row };

/// Shows a sprite sheet, tile by tile from the upper left. `frame` and `startFrame` are positions in it: 0 is the first
/// tile, 1 is after the last.
struct SheetModule {
  bool on = false;
  int tilesX = 1;
  int tilesY = 1;
  SheetPart part = SheetPart::Whole;
  int row = 0;
  NumberRange frame = Curve();
  NumberRange startFrame;
  float cycles = 1;
  float flipX = 0;  // share of the particles that are mirrored
  float flipY = 0;
  int channels = -1;  // stored, but has no effect yet
};

// ---- All modules below are stored, but have no effect yet.

struct ForceModule {
  bool on = false;
  NumberRange x;
  NumberRange y;
  NumberRange z;
  ParticleSpace space = ParticleSpace::Local;
  bool randomized = false;
};

struct VelocityLimitModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange limit = 1;
  NumberRange limitX = 1;
  NumberRange limitY = 1;
  NumberRange limitZ = 1;
  float dampen = 1;
  ParticleSpace space = ParticleSpace::Local;
  NumberRange drag;
  bool dragBySize = true;
  bool dragBySpeed = true;
};

enum class InheritedVelocity : uint8_t { AtBirth, Always };

struct InheritVelocityModule {
  bool on = false;
  InheritedVelocity mode = InheritedVelocity::AtBirth;
  NumberRange share;
};

struct ExternalForcesModule {
  bool on = false;
  float multiplier = 1;
};

struct ColourBySpeedModule {
  bool on = false;
  ColourRange colour;
  Vector2 speeds{0, 1};
};

struct SizeBySpeedModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x = Curve();
  NumberRange y = Curve();
  NumberRange z = Curve();
  Vector2 speeds{0, 1};
};

struct RotationBySpeedModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x;
  NumberRange y;
  NumberRange z = 45;
  Vector2 speeds{0, 1};
};

}  // namespace engine
