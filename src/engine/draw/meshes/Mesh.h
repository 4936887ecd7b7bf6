#pragma once
#include "engine/draw/Drawing.h"

namespace engine {

/// A triangle mesh that is created at run time.
class Mesh : public Tracked {
 public:
  /// Each list must be empty or as long as `positions`. Empty lists count as 0, or as white for colours. If the lists
  /// don't match, logs an error, returns false and changes nothing.
  bool Set(std::span<const Vector3> positions, std::span<const Vector2> uvs, std::span<const uint32_t> triangles,
           std::span<const Colour> colours = {}, std::span<const Vector2> uvs2 = {});
  const std::vector<Vertex>& Corners() const { return _corners; }
  const std::vector<uint32_t>& Triangles() const { return _triangles; }

 private:
  std::vector<Vertex> _corners;
  std::vector<uint32_t> _triangles;
};

class MeshDrawing : public Drawing {
 public:
  const Asset<Mesh>& Shape() const { return _mesh; }
  void SetShape(Asset<Mesh> mesh) { _mesh = std::move(mesh); }

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  Asset<Mesh> _mesh;
};

}  // namespace engine
