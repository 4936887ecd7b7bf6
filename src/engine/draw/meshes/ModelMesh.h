#pragma once
#include <span>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Maths.h"

namespace engine {

/// The mesh of a character or prop in its rest pose: a closed surface with vertex colours.
class ModelMesh : public Tracked {
 public:
  struct Corner {
    Vector3 position, normal;
    std::array<uint8_t, 3> colour{};
    std::array<uint8_t, 2> bones{};
    float share = 0;  // weight of the second bone, 0 to 1
  };
  /// The common edge of two triangles. `from` and `to` are its vertices, `left` and `right` are the triangles.
  struct Edge {
    uint16_t from = 0, to = 0;
    uint16_t left = 0, right = 0;
  };
  struct Shape {
    /// Matrices that convert from model space, in the rest pose, to the space of each bone. Empty if the model has no
    /// bones.
    std::vector<Matrix> toBones;
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;  // clockwise when seen from outside
    std::vector<Edge> edges;
    Bounds bounds;
  };

  /// Reads a ".model" file. Its format: "MDL1"; the numbers of bones, vertices and triangles; 16 floats for each bone's
  /// matrix; for each vertex its position and normal as floats, then red, green, blue, two bones and the second bone's
  /// weight (0 to 255) as bytes; three vertex indexes for each triangle. Numbers of items and vertex indexes have 16
  /// bits. Throws BinaryError if the file is damaged.
  static Shape Read(std::span<const uint8_t> bytes);

  explicit ModelMesh(Shape shape) : _shape(std::move(shape)) {}
  const Shape& RestShape() const { return _shape; }

 private:
  Shape _shape;
};

}  // namespace engine
