#pragma once
#include "engine/world/Collider.h"

namespace engine {

/// One or more closed paths.
class PolygonCollider : public Collider {
 public:
  int PathCount() const { return static_cast<int>(_paths.size()); }
  /// Empty when there is none of that number.
  const std::vector<Vector2>& Path(int index) const {
    static const std::vector<Vector2> none;
    return index >= 0 && index < PathCount() ? _paths[index] : none;
  }
  /// There are as many paths as it takes.
  void SetPath(int index, std::vector<Vector2> points) {
    if (index < 0) return;
    if (index >= PathCount()) _paths.resize(index + 1);
    _paths[index] = std::move(points);
  }

 protected:
  std::span<const std::vector<Vector2>> Outline() const override { return _paths; }

 private:
  AUTHORED std::vector<std::vector<Vector2>> _paths;
};

}  // namespace engine
