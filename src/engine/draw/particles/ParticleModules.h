// What can be set about a particle system: a record for each side of it, plain data that templates, scripts and code
// fill alike. Enumerations are stored as numbers. Directions lie in the object's own space, angles are in degrees.
#pragma once
#include <vector>

#include "engine/draw/particles/ColourRange.h"
#include "engine/draw/particles/NumberRange.h"

namespace engine {

enum class ParticleSpace : uint8_t { Local, World };
/// Which scale enlarges the effect: that of the whole tree, the object's own, or the tree's for the birth places alone.
enum class ParticleScaling : uint8_t { Tree, Local, Shape };
enum class EmitterVelocity : uint8_t { Place, Body };

/// Values at birth follow the system's time, from 0 to 1 in each round.
struct MainModule {
  float duration = 5;
  bool loops = true;
  bool prewarms = false;  // only looping ones: begins as if it had run for long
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
  float turnsOtherWay = 0;  // the share of particles that do
  ColourRange colour;
  NumberRange gravity;  // 1: as on earth
  ParticleSpace space = ParticleSpace::Local;
  float timeScale = 1;
  bool realTime = false;
  ParticleScaling scaling = ParticleScaling::Local;
  bool playsByItself = true;
  int mostParticles = 1000;
  EmitterVelocity emitterVelocity = EmitterVelocity::Place;
  bool seedsItself = true;
  uint32_t seed = 0;  // taken when it begins to play
};

struct ParticleBurst {
  float time = 0;
  NumberRange count = 30;
  int cycles = 1;  // 0: no end
  float interval = 0.01f;
};

struct EmissionModule {
  bool on = true;
  NumberRange rateOverTime = 10;
  NumberRange rateOverDistance;
  std::vector<ParticleBurst> bursts;
};

/// Cones open along the object's forward direction, and points and boxes send that way. Circles lie flat before the
/// viewer, edges along x. Donuts and meshes are not shown yet: they send like points.
enum class ParticleShape : uint8_t { Point, Circle, Cone, Box, Sphere, Hemisphere, Edge, Donut, Mesh };
/// Spread: evenly, whatever their number. The two others are not shown yet and count as random.
enum class ShapeRound : uint8_t { Random, Loop, PingPong, Spread };
enum class ShapeMesh : uint8_t { Corner, Edge, Triangle };

struct ShapeModule {
  bool on = true;
  ParticleShape kind = ParticleShape::Cone;
  Vector3 position;
  Vector3 rotation;
  Vector3 scale{1, 1, 1};
  float radius = 1;
  float radiusThickness = 1;  // 0: only the rim
  float angle = 25;
  float arc = 360;
  ShapeRound arcMode = ShapeRound::Random;
  float randomDirection = 0;
  float sphericalDirection = 0;
  float randomPosition = 0;
  // Kept, not shown yet.
  ShapeRound radiusMode = ShapeRound::Random;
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

/// Without separate axes, x stands for all.
struct SizeModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x = Curve();
  NumberRange y = Curve();
  NumberRange z = Curve();
};

/// Degrees a second; without separate axes, z alone turns them.
struct RotationModule {
  bool on = false;
  bool separateAxes = false;
  NumberRange x;
  NumberRange y;
  NumberRange z = 45;
};

enum class SheetPart : uint8_t { Whole, Row };

/// The picture is a grid that is shown tile by tile, from the upper left. Frames are shares of it, from 0 to 1.
struct SheetModule {
  bool on = false;
  int tilesX = 1;
  int tilesY = 1;
  SheetPart part = SheetPart::Whole;
  int row = 0;
  NumberRange frame = Curve();
  NumberRange startFrame;
  float cycles = 1;
  float flipX = 0;  // the share of particles that are mirrored
  float flipY = 0;
  int channels = -1;  // kept, not shown yet
};

// Kept, not shown yet.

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
