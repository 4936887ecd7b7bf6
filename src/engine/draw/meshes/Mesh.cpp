/*
 * Turns separate lists of positions, texture coordinates and colours into one list of vertices and
 * keeps it with the triangle indexes. MeshDrawing hands both to the draw list with its object's
 * world matrix, or adds nothing while it has no mesh.
 */
#include "engine/draw/meshes/Mesh.h"

#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"
#include "engine/draw/materials/Materials.h"

namespace engine {

bool Mesh::Set(std::span<const Vector3> positions, std::span<const Vector2> uvs, std::span<const uint32_t> triangles,
               std::span<const Colour> colours, std::span<const Vector2> uvs2) {
  auto fits = [&](size_t size) { return size == 0 || size == positions.size(); };
  bool inside = std::ranges::all_of(triangles, [&](uint32_t index) { return index < positions.size(); });
  if (!fits(uvs.size()) || !fits(colours.size()) || !fits(uvs2.size()) || triangles.size() % 3 || !inside) {
    Log::Error("The lists of a mesh do not fit together");
    return false;
  }
  // Starts from default vertices, so that values from an earlier call don't survive where an
  // optional list is now empty.
  _corners.assign(positions.size(), {});
  for (size_t at = 0; at < positions.size(); ++at) {
    Vertex& corner = _corners[at];
    corner.position = positions[at];
    if (!uvs.empty()) corner.uv = uvs[at];
    if (!uvs2.empty()) corner.uv2 = uvs2[at];
    if (!colours.empty()) corner.SetColour(colours[at]);
  }
  _triangles.assign(triangles.begin(), triangles.end());
  return true;
}

// A material that was set before waking is kept.
void MeshDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Sprite());
}

void MeshDrawing::Fill(DrawList& list, const Camera&) {
  if (_mesh) list.Add(PaintOf(0), _mesh->Corners(), _mesh->Triangles(), GetTransform()->ToWorld());
}

}  // namespace engine
