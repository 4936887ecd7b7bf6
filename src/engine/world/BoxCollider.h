#pragma once
#include "engine/world/Collider.h"

namespace engine {

class BoxCollider : public Collider {
 public:
  Vector2 Size() const { return _size; }
  void SetSize(Vector2 size) { _size = size; }

 protected:
  std::span<const std::vector<Vector2>> Outline() const override {
    Vector2 half = _size / 2;
    _corners = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
    return {&_corners, 1};
  }

 private:
  AUTHORED Vector2 _size{1, 1};
  mutable std::vector<Vector2> _corners;
};

}  // namespace engine
