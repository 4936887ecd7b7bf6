// There is one record class for each module of a particle system. An effect only has records for the modules that it
// uses.
#pragma once
#include "engine/draw/particles/ParticleDrawing.h"
#include "ui/particles/CompactValues.h"

/// Copies a value from the particle system to a record (if `Records` is true) or from the record to the particle
/// system.
struct CompactLink {
  bool Records = false;

  template <class Kept, class Live>
  void operator()(Kept& kept, Live& live) const {
    if (Records)
      kept = static_cast<Kept>(live);
    else if constexpr (requires { kept.Parse(); })
      live = kept.Parse();
    else
      live = static_cast<Live>(kept);
  }
  void operator()(std::vector<CompactBurst>& kept, std::vector<ParticleBurst>& live) const;
};

class CompactParticleSystem_ConfigBase : public Component {
 public:
  virtual void RecordConfig(ParticleSystem& system);
  /// Copies the record's values to the particle system, and enables its module.
  virtual void ApplyConfigTo(ParticleSystem& system);

 protected:
  /// Calls `link` for each field of the record, together with the matching field of the particle system. Both
  /// directions of copying use this function.
  virtual void Pair(ParticleSystem& system, CompactLink link) = 0;
};

class CompactParticleSystem_MainConfig : public CompactParticleSystem_ConfigBase {
 public:
  float duration = 5;
  bool loop = false;
  bool prewarm = false;
  CompactMinMaxCurve startDelay;
  CompactMinMaxCurve startLifetime;
  CompactMinMaxCurve startSpeed;
  bool startSize3D = false;
  CompactMinMaxCurve startSize;
  CompactMinMaxCurve startSizeX;
  CompactMinMaxCurve startSizeY;
  CompactMinMaxCurve startSizeZ;
  bool startRotation3D = false;
  CompactMinMaxCurve startRotation;
  CompactMinMaxCurve startRotationX;
  CompactMinMaxCurve startRotationY;
  CompactMinMaxCurve startRotationZ;
  float randomizeRotationDirection = 0;
  CompactMinMaxGradient startColor;
  CompactMinMaxCurve gravityModifier;
  ParticleSpace simulationSpace = ParticleSpace::Local;
  float simulationSpeed = 1;
  bool useUnscaledTime = false;
  ParticleScaling scalingMode = ParticleScaling::Local;
  bool playOnAwake = true;
  int maxParticles = 1000;
  EmitterVelocity emitterVelocityMode = EmitterVelocity::Place;
  bool useAutoRandomSeed = true;
  uint32_t randomSeed = 0;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_Emssion : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve rateOverTime;
  CompactMinMaxCurve rateOverDistance;
  std::vector<CompactBurst> bursts;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_Shape : public CompactParticleSystem_ConfigBase {
 public:
  ParticleShape shapeType = ParticleShape::Circle;
  bool useMeshMaterialIndex = false;
  int meshMaterialIndex = 0;
  bool useMeshColors = true;
  float normalOffset = 0;
  float arc = 360;
  float arcSpread = 0;
  CompactMinMaxCurve arcSpeed;
  float donutRadius = 0;
  Vector3 position;
  Vector3 rotation;
  ArcDistribution arcMode = ArcDistribution::Random;
  Vector3 scale{1, 1, 1};
  Vector3 boxThickness;
  float randomDirectionAmount = 0;
  float sphericalDirectionAmount = 0;
  float randomPositionAmount = 0;
  bool alignToDirection = false;
  float radius = 1;
  ShapeMesh meshShapeType = ShapeMesh::Corner;
  ArcDistribution radiusMode = ArcDistribution::Random;
  CompactMinMaxCurve radiusSpeed;
  float radiusThickness = 1;
  float angle = 0;
  float length = 0;
  float radiusSpread = 0;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_VelocityOverLifeTime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  CompactMinMaxCurve speedModifier{NumberRange(1)};
  ParticleSpace space = ParticleSpace::Local;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_colorBySpeed : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxGradient color;
  Vector2 range{0, 1};

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_colorOverLifetime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxGradient color;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_externalForces : public CompactParticleSystem_ConfigBase {
 public:
  float multiplier = 1;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_forceOverLifetime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  ParticleSpace space = ParticleSpace::Local;
  bool randomized = false;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_inheritVelocity : public CompactParticleSystem_ConfigBase {
 public:
  InheritedVelocity mode = InheritedVelocity::AtBirth;
  CompactMinMaxCurve curve;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_limitVelocityOverLifetime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve limitX;
  CompactMinMaxCurve limitY;
  CompactMinMaxCurve limitZ;
  CompactMinMaxCurve limit;
  float dampen = 0;
  bool separateAxes = false;
  ParticleSpace space = ParticleSpace::Local;
  CompactMinMaxCurve drag;
  bool multiplyDragByParticleSize = false;
  bool multiplyDragByParticleVelocity = false;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_rotationBySpeed : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  bool separateAxes = false;
  Vector2 range{0, 1};

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_rotationOverLifetime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  bool separateAxes = false;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

/// `size` and `x` both set the x curve of the particle system. `x` is applied last, so its value is used.
class CompactParticleSystem_sizeBySpeed : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve size;
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  bool separateAxes = false;
  Vector2 range{0, 1};

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

/// `size` and `x` both set the x curve of the particle system. `x` is applied last, so its value is used.
class CompactParticleSystem_sizeOverLifetime : public CompactParticleSystem_ConfigBase {
 public:
  CompactMinMaxCurve size;
  CompactMinMaxCurve x;
  CompactMinMaxCurve y;
  CompactMinMaxCurve z;
  bool separateAxes = false;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_textureSheetAnimation : public CompactParticleSystem_ConfigBase {
 public:
  int mode = 0;
  CompactMinMaxCurve frameOverTime;
  CompactMinMaxCurve startFrame;
  SheetPart animation = SheetPart::Whole;
  int cycleCount = 1;
  float flipU = 0;
  float flipV = 0;
  int uvChannelMask = -1;
  int rowIndex = 0;
  int numTilesX = 1;
  int numTilesY = 1;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};

class CompactParticleSystem_renderer : public CompactParticleSystem_ConfigBase {
 public:
  Billboard renderMode = Billboard::Facing;
  float normalDirection = 1;
  Asset<Sprite> picture;
  Asset<Material> material;
  Asset<Material> trailMaterial;
  ParticleSorting sortMode = ParticleSorting::None;
  float sortingFudge = 0;
  float minParticleSize = 0;
  float maxParticleSize = 0.5f;
  ParticleAlignment alignment = ParticleAlignment::View;
  Vector3 pivot;
  MaskMode maskInteraction = MaskMode::None;
  bool shadowCastingMode = false;
  bool receiveShadows = false;
  bool motionVectorGenerationMode = false;
  int sortingLayerID = 0;
  int sortingOrder = 0;
  float cameraVelocityScale = 0;
  float velocityScale = 0;
  float lengthScale = 1;

 protected:
  void Pair(ParticleSystem& system, CompactLink link) override;
};
