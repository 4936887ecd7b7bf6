/*
 * Parses the bytes of a model into a Shape, then derives its edges and bounds. The three counts
 * come first and size the lists. Matrices, vertices and indexes follow in that order, so each
 * vertex can be checked against the number of bones and each index against the number of vertices.
 * ModelDrawing later uses these numbers as indexes without another check.
 */
#include "engine/draw/meshes/ModelMesh.h"

#include "engine/files/Binary.h"

namespace engine {
namespace {

float ReadNumber(BinaryReader& reader) {
  float number = reader.Read<float>();
  if (!std::isfinite(number)) throw BinaryError("a model holds something that is no number");
  return number;
}

// Braces evaluate their items from left to right, so x, y and z are read in file order. Function
// arguments would not guarantee that.
Vector3 ReadVector(BinaryReader& reader) { return {ReadNumber(reader), ReadNumber(reader), ReadNumber(reader)}; }

ModelMesh::Corner ReadCorner(BinaryReader& reader, size_t boneCount) {
  ModelMesh::Corner corner{ReadVector(reader), ReadVector(reader)};
  for (uint8_t& channel : corner.colour) channel = reader.Read<uint8_t>();
  for (uint8_t& bone : corner.bones) {
    bone = reader.Read<uint8_t>();
    // A model without bones may still name bone 0, because ModelDrawing::Pose() returns at least
    // one matrix.
    if (bone >= std::max<size_t>(boneCount, 1)) throw BinaryError("a corner follows a bone that the model lacks");
  }
  corner.share = static_cast<float>(reader.Read<uint8_t>()) / 255;
  return corner;
}

// Sorting makes sides with the same two vertices neighbours. Triangles 0 1 2 and 2 1 3 give the
// neighbours (1, 2, 0) and (1, 2, 1), which become one edge from 1 to 2 between triangles 0 and 1.
// A side that only one triangle has gives no edge.
std::vector<ModelMesh::Edge> FindEdges(const std::vector<uint16_t>& triangles) {
  // For each side of each triangle: the indexes of its two vertices, the lower one first, and of the triangle.
  std::vector<std::array<uint16_t, 3>> sides;
  for (int at = 0; at < std::ssize(triangles); ++at) {
    auto [low, high] = std::minmax(triangles[at], triangles[at - at % 3 + (at + 1) % 3]);
    sides.push_back({low, high, static_cast<uint16_t>(at / 3)});
  }
  std::ranges::sort(sides);
  std::vector<ModelMesh::Edge> edges;
  for (size_t at = 1; at < sides.size(); ++at) {
    const auto &one = sides[at - 1], &other = sides[at];
    if (one[0] == other[0] && one[1] == other[1]) edges.push_back({one[0], one[1], one[2], other[2]});
  }
  return edges;
}

Bounds BoundsOf(const std::vector<ModelMesh::Corner>& corners) {
  if (corners.empty()) return {};
  Vector3 low = corners[0].position, high = low;
  for (const ModelMesh::Corner& corner : corners) {
    const Vector3& at = corner.position;
    low = {std::min(low.x, at.x), std::min(low.y, at.y), std::min(low.z, at.z)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y), std::max(high.z, at.z)};
  }
  return {(low + high) / 2, high - low};
}

}  // namespace

ModelMesh::Shape ModelMesh::Read(std::span<const uint8_t> bytes) {
  BinaryReader reader(bytes);
  if (!std::ranges::equal(reader.ReadView(4), std::string_view("MDL1"))) throw BinaryError("is no model");
  Shape shape;
  shape.toBones.resize(reader.Read<uint16_t>());
  shape.corners.resize(reader.Read<uint16_t>());
  shape.triangles.resize(reader.Read<uint16_t>() * 3);
  for (Matrix& toBone : shape.toBones)
    for (float& number : toBone.m) number = ReadNumber(reader);
  for (Corner& corner : shape.corners) corner = ReadCorner(reader, shape.toBones.size());
  for (uint16_t& index : shape.triangles) {
    index = reader.Read<uint16_t>();
    if (index >= shape.corners.size()) throw BinaryError("a triangle has a corner that the model lacks");
  }
  shape.edges = FindEdges(shape.triangles);
  shape.bounds = BoundsOf(shape.corners);
  return shape;
}

}  // namespace engine
