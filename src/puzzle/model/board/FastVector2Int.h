/*
 * Holds integer cell coordinates with small arithmetic, a hash and named constants such as the
 * four unit steps.
 */
#pragma once

/// The column and row of a cell. (0, 0) is the lower left cell.
struct FastVector2Int {
  constexpr FastVector2Int() = default;
  constexpr FastVector2Int(int x, int y) : x(x), y(y) {}

  void Set(int newX, int newY) { *this = {newX, newY}; }
  /// Changes this vector, unlike operator+.
  FastVector2Int Add(FastVector2Int other) { return *this = *this + other; }
  /// Changes this vector, unlike operator-.
  FastVector2Int Sub(FastVector2Int other) { return *this = *this - other; }
  constexpr FastVector2Int operator+(FastVector2Int other) const { return {x + other.x, y + other.y}; }
  constexpr FastVector2Int operator-(FastVector2Int other) const { return {x - other.x, y - other.y}; }
  bool operator==(const FastVector2Int& other) const = default;
  bool Equals(FastVector2Int other) const { return *this == other; }
  // Unique while x is from 0 to 1023: (3, 2) gives 2051, but (1024, 0) and (0, 1) both give 1024.
  int GetHashCode() const { return x + y * 1024; }
  // Compares with Invalid only, so a place outside the board, such as (-1, 0), counts as valid,
  // and so does Invalid + Up.
  bool Valid() const { return *this != Invalid; }
  std::string ToString() const { return "[" + std::to_string(x) + "," + std::to_string(y) + "]"; }

  // Only declared here, because the struct is still incomplete and can't hold constexpr members of
  // its own type; the definitions follow below it.
  static const FastVector2Int Up;
  static const FastVector2Int Down;
  static const FastVector2Int Left;
  static const FastVector2Int Right;
  static const FastVector2Int Zero;
  static const FastVector2Int One;
  static const FastVector2Int Invalid;  // coordinates of a piece that is in no cell

  int x = 0;
  int y = 0;
};

inline constexpr FastVector2Int FastVector2Int::Up{0, 1};
inline constexpr FastVector2Int FastVector2Int::Down{0, -1};
inline constexpr FastVector2Int FastVector2Int::Left{-1, 0};
inline constexpr FastVector2Int FastVector2Int::Right{1, 0};
inline constexpr FastVector2Int FastVector2Int::Zero{0, 0};
inline constexpr FastVector2Int FastVector2Int::One{1, 1};
inline constexpr FastVector2Int FastVector2Int::Invalid{-99999, -99999};
