#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/particles/ParticleSystem.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {

/// Facing ones turn to the viewer, stretched ones follow their movement; the next two lie flat and stand upright.
enum class Billboard : uint8_t { Facing, Stretched, Horizontal, Vertical, None };
enum class ParticleAlignment : uint8_t { View, World, Local };
enum class ParticleSorting : uint8_t { None, Distance, OldestFirst, YoungestFirst };
enum class MaskMode : uint8_t { None, Inside, Outside };

/// How particles are shown; plain data, like the modules of the system.
struct DrawingModule {
  Billboard billboard = Billboard::Facing;
  ParticleAlignment alignment = ParticleAlignment::View;
  Asset<Sprite> picture;   // none: the material's
  Vector3 pivot;           // moves each picture by so many of its sizes
  float lengthFactor = 1;  // of stretched ones
  float speedFactor = 0;   // what a unit a second adds to their length
  // Kept, not shown yet.
  float cameraSpeedFactor = 0;
  ParticleSorting sorting = ParticleSorting::None;
  float sortingBias = 0;
  float leastSize = 0;  // shares of the view's height
  float greatestSize = 0.5f;
  MaskMode mask = MaskMode::None;
  float normalDirection = 1;
  bool castsShadows = false;
  bool takesShadows = false;
  bool movesBlur = false;
};

/// Shows the particle system on its object. The second material is that of trails.
class ParticleDrawing : public Drawing {
 public:
  DrawingModule look;

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  /// Of a picture in the world, whole widths and heights.
  struct Sides {
    Vector3 x, y;
  };
  Sides SidesOf(const Particle& particle, Vector2 size, Vector3 flow, const Quaternion& turn) const;
  void AddQuad(Vector3 centre, const Sides& sides, const Rect& picture, const Colour& colour);
};

}  // namespace engine
