#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/particles/ParticleSystem.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {

/// How the pictures of particles are rotated. Facing: towards the camera. Stretched: along the particle's movement.
/// Horizontal: flat on the ground. Vertical: upright. None: not drawn at all.
enum class Billboard : uint8_t { Facing, Stretched, Horizontal, Vertical, None };
enum class ParticleAlignment : uint8_t { View, World, Local };
enum class ParticleSorting : uint8_t { None, Distance, OldestFirst, YoungestFirst };
enum class MaskMode : uint8_t { None, Inside, Outside };

/// Settings for how particles are drawn.
struct DrawingModule {
  Billboard billboard = Billboard::Facing;
  ParticleAlignment alignment = ParticleAlignment::View;
  Asset<Sprite> picture;   // null: uses the material's texture
  Vector3 pivot;           // offset from the particle's position; 1 is the particle's size
  float lengthFactor = 1;  // stretched particles: length, as a factor of their size
  float speedFactor = 0;   // stretched particles: speed times this factor is added to the length
  // The settings below are stored, but have no effect yet.
  float cameraSpeedFactor = 0;
  ParticleSorting sorting = ParticleSorting::None;
  float sortingBias = 0;
  float leastSize = 0;  // 1 is the height of the view
  float greatestSize = 0.5f;
  MaskMode mask = MaskMode::None;
  float normalDirection = 1;
  bool castsShadows = false;
  bool takesShadows = false;
  bool movesBlur = false;
};

/// Draws the particle system on the same object. Its second material is for trails, which are not drawn yet.
class ParticleDrawing : public Drawing {
 public:
  DrawingModule look;

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  /// The width and the height of a particle's picture, as vectors in world space.
  struct Sides {
    Vector3 x, y;
  };
  Sides SidesOf(const Particle& particle, Vector2 size, Vector3 flow, const Quaternion& turn) const;
  void AddQuad(Vector3 centre, const Sides& sides, const Rect& picture, const Colour& colour);
};

}  // namespace engine
