#pragma once
#include <span>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Maths.h"

namespace engine {

/// The closed, coloured surface of a figure or prop, as it stands at rest.
class ModelMesh : public Tracked {
 public:
  struct Corner {
    Vector3 position, normal;
    std::array<uint8_t, 3> colour{};
    std::array<uint8_t, 2> bones{};
    float share = 0;  // of the second bone
  };
  /// Where two triangles meet.
  struct Edge {
    uint16_t from = 0, to = 0;
    uint16_t left = 0, right = 0;
  };
  struct Shape {
    std::vector<Matrix> toBones;  // from the model's space at rest; none for a rigid thing
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;  // clockwise, seen from outside
    std::vector<Edge> edges;
    Bounds bounds;
  };

  /// A ".model" file: "MDL1"; the numbers of bones, corners and triangles; 16 floats a bone; for each corner position
  /// and normal as floats, then red, green, blue, two bones and the second one's share as bytes; the triangles'
  /// corners. Counts and indexes have 16 bits. Throws BinaryError.
  static Shape Read(std::span<const uint8_t> bytes);

  explicit ModelMesh(Shape shape) : _shape(std::move(shape)) {}
  const Shape& AtRest() const { return _shape; }

 private:
  Shape _shape;
};

}  // namespace engine
