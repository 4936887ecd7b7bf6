#pragma once
#include "engine/world/Collider.h"

namespace engine {

class PolygonCollider : public Collider {
 public:
  int PathCount() const { return static_cast<int>(_paths.size()); }
  /// Returns an empty path if there is none with this index.
  const std::vector<Vector2>& Path(int index) const {
    static const std::vector<Vector2> none;
    return index >= 0 && index < PathCount() ? _paths[index] : none;
  }
  /// Adds empty paths if the index is higher than the last one.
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
