#pragma once

/// Lets scripts read all components of a vector: local x, y = VectorExtensions.Deconstruct(position)
class VectorExtensions {
 public:
  static void Deconstruct(Vector2 v, float& x, float& y) { std::tie(x, y) = std::tuple(v.x, v.y); }
  static void Deconstruct(Vector3 v, float& x, float& y, float& z) { std::tie(x, y, z) = std::tuple(v.x, v.y, v.z); }
  static void Deconstruct(Vector4 v, float& x, float& y, float& z, float& w) {
    std::tie(x, y, z, w) = std::tuple(v.x, v.y, v.z, v.w);
  }
  static void Deconstruct(Vector2Int v, int& x, int& y) { std::tie(x, y) = std::tuple(v.x, v.y); }
  static void Deconstruct(Vector3Int v, int& x, int& y, int& z) { std::tie(x, y, z) = std::tuple(v.x, v.y, v.z); }
};
