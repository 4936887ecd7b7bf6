#pragma once

/// For scripts: local x, y = VectorExtensions.Deconstruct(place)
class VectorExtensions {
 public:
  static void Deconstruct(Vector2 v, float& x, float& y) { x = v.x, y = v.y; }
  static void Deconstruct(Vector3 v, float& x, float& y, float& z) { x = v.x, y = v.y, z = v.z; }
  static void Deconstruct(Vector4 v, float& x, float& y, float& z, float& w) { x = v.x, y = v.y, z = v.z, w = v.w; }
  static void Deconstruct(Vector2Int v, int& x, int& y) { x = v.x, y = v.y; }
  static void Deconstruct(Vector3Int v, int& x, int& y, int& z) { x = v.x, y = v.y, z = v.z; }
};
