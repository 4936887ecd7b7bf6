#pragma once

/// A rectangle of cells. xMax and yMax are exclusive.
struct FastRectInt {
  FastRectInt() = default;
  explicit FastRectInt(const Rect& rect);

  /// Swaps bounds that are in the wrong order, and updates `width` and `height`.
  void Validate();
  static void Swap(int& a, int& b) { std::swap(a, b); }
  bool Contains(int x, int y) const { return x >= xMin && x < xMax && y >= yMin && y < yMax; }
  Vector2 Center() const;

  int xMin = 0;
  int xMax = 0;
  int yMin = 0;
  int yMax = 0;
  int width = 0;
  int height = 0;
};
