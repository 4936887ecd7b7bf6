/*
 * Builds one textured quad for each particle of the ParticleSystem on the same object and adds
 * them all to the draw list in one call. For each particle, Fill() works out size, sides, tile and
 * colour from the system's modules, and AddQuad() appends four vertices to the shared list. That
 * list is cleared at the start of each drawing, so its contents belong to one system at a time.
 * The vertices are already in world space.
 */
#include "engine/draw/particles/ParticleDrawing.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"
#include "engine/draw/Camera.h"
#include "engine/draw/materials/Materials.h"

namespace engine {
namespace {

// The vertices of the particle system that is being drawn. All systems use this list, so that a new system needs no
// memory of its own.
std::vector<Vertex> particleVertices;

// Each random choice passes its own number to RandomShare(). They count up from 20, so Width is 21
// and MirrorY is 26.
enum : uint32_t { Colouring = 20, Width, Height, Frame, FirstFrame, MirrorX, MirrorY };

Colour ColourOf(const Particle& particle, const ColourModule& module) {
  if (!module.on) return particle.colour;
  return particle.colour * module.colour.At(particle.AgeShare(), particle.RandomShare(Colouring));
}

Vector2 SizeOf(const Particle& particle, const SizeModule& module) {
  if (!module.on) return particle.size;
  auto grown = [&](float size, const NumberRange& range, uint32_t which) {
    return size * range.At(particle.AgeShare(), particle.RandomShare(which));
  };
  float width = grown(particle.size.x, module.x, Width);
  // Without separate axes, the height uses the range and random number of the width, so that the
  // picture keeps its proportions.
  if (!module.separateAxes) return {width, grown(particle.size.y, module.x, Width)};
  return {width, grown(particle.size.y, module.y, Height)};
}

/// Returns the texture coordinates of the particle's tile. `whole` is the area of the whole sprite sheet. Mirrored
/// tiles have a negative width or height.
Rect TileOf(const Particle& particle, const SheetModule& sheet, Rect whole) {
  if (!sheet.on) return whole;
  constexpr float BelowOne = 0.9999f;
  int columns = std::max(sheet.tilesX, 1), rows = std::max(sheet.tilesY, 1);
  bool row = sheet.part == SheetPart::Row;
  // The limit applies before the cycles are counted. With 8 tiles and one cycle, a value of 1
  // becomes 0.9999 and selects tile 7; a full 1 would wrap around to tile 0.
  float life = std::min(sheet.frame.At(particle.AgeShare(), particle.RandomShare(Frame)), BelowOne) * sheet.cycles;
  float frame = life + sheet.startFrame.At(0, particle.RandomShare(FirstFrame));
  // Only the fraction of `frame` counts, so cycles and start frames wrap around. With 4 columns, 2
  // rows and a frame of 0.5, this is tile 4: column 0 of the second row from the top.
  int tile = static_cast<int>((frame - std::floor(frame)) * static_cast<float>(row ? columns : columns * rows));
  int x = tile % columns, y = row ? std::clamp(sheet.row, 0, rows - 1) : tile / columns;
  float width = whole.width / static_cast<float>(columns), height = whole.height / static_cast<float>(rows);
  Rect place{whole.x + width * static_cast<float>(x), whole.Top() - height * static_cast<float>(y + 1), width, height};
  if (particle.RandomShare(MirrorX) < sheet.flipX) place = {place.Right(), place.y, -width, height};
  // Starts from `place` as the step above left it, so a tile can be mirrored both ways.
  if (particle.RandomShare(MirrorY) < sheet.flipY) place = {place.x, place.Top(), place.width, -height};
  return place;
}

/// Returns the rotation that the pictures of all particles have in common.
Quaternion CommonRotation(const DrawingModule& look, const Quaternion& view, const Quaternion& object) {
  if (look.billboard == Billboard::Horizontal) return Quaternion::FromAngles({90, 0, 0});
  if (look.billboard == Billboard::Vertical) return Quaternion::FromAngles({0, view.Angles().y, 0});
  // Stretched ignores the alignment, because SidesOf() needs the view's rotation to measure the
  // flow as the camera sees it.
  if (look.billboard == Billboard::Stretched || look.alignment == ParticleAlignment::View) return view;
  return look.alignment == ParticleAlignment::Local ? object : Quaternion();
}

}  // namespace

void ParticleDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Particle());
}

void ParticleDrawing::Fill(DrawList& list, const Camera& camera) {
  Ref<ParticleSystem> system = Object()->Get<ParticleSystem>();
  if (!system || look.billboard == Billboard::None) return;
  Rect picture = look.picture ? look.picture->UvRect() : Rect{0, 0, 1, 1};
  Matrix toWorld = system->ToWorld();
  Vector3 scale = system->Scale();
  Quaternion turn = CommonRotation(look, camera.GetTransform()->Rotation(), GetTransform()->Rotation());

  particleVertices.clear();
  for (const Particle& particle : system->Particles()) {
    Vector2 size = SizeOf(particle, system->size);
    // The absolute values keep a mirrored object from mirroring the pictures of its particles.
    size = {size.x * std::abs(scale.x), size.y * std::abs(scale.y)};
    Sides sides = SidesOf(particle, size, toWorld.Direction(particle.flow), turn);
    AddQuad(toWorld.Point(particle.place), sides, TileOf(particle, system->sheet, picture),
            ColourOf(particle, system->colour));
  }
  list.AddQuads(PaintOf(0, look.picture ? look.picture->Picture().Get() : nullptr), particleVertices, Matrix());
}

ParticleDrawing::Sides ParticleDrawing::SidesOf(const Particle& particle, Vector2 size, Vector3 flow,
                                                const Quaternion& turn) const {
  if (look.billboard == Billboard::Stretched) {
    // Dropping z leaves the movement across the picture plane. If `seen` is (3, 4), the speed is 5
    // and `along` is (0.6, 0.8). With a size of (1, 2), a length factor of 1 and a speed factor of
    // 0.1, the quad is 2 + 0.5 = 2.5 long.
    Vector2 seen = turn.Inverse() * flow;
    float speed = seen.Length();
    // A particle without visible movement points up, which avoids a division by 0.
    Vector2 along = speed > 0 ? seen / speed : Vector2(0, 1);
    return {turn * Vector3(along.y * size.x, -along.x * size.x),
            turn * Vector3(along * (size.y * look.lengthFactor + speed * look.speedFactor))};
  }
  Quaternion own = turn * Quaternion::FromAngles(particle.angles);
  return {own * Vector3(size.x, 0), own * Vector3(0, size.y)};
}

void ParticleDrawing::AddQuad(Vector3 centre, const Sides& sides, const Rect& picture, const Colour& colour) {
  // The pivot counts in whole sides: 0.5 moves the quad by half its width or height.
  centre += sides.x * look.pivot.x + sides.y * look.pivot.y;
  Vector3 x = sides.x / 2, y = sides.y / 2;
  Vertex corner;
  corner.SetColour(colour);
  auto add = [&](Vector3 place, float u, float v) {
    corner.position = place;
    corner.uv = {u, v};
    particleVertices.push_back(corner);
  };
  add(centre - x - y, picture.x, picture.y);
  add(centre - x + y, picture.x, picture.Top());
  add(centre + x + y, picture.Right(), picture.Top());
  add(centre + x - y, picture.Right(), picture.y);
}

}  // namespace engine
