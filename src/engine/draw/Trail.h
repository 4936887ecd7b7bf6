#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/particles/Gradient.h"
#include "engine/motion/Curve.h"

namespace engine {

/// Draws a ribbon along the path that its object has moved. Disabling the object deletes the path.
class Trail : public Drawing {
 public:
  void Clear() { _points.clear(); }
  int PointCount() const { return static_cast<int>(_points.size()); }

  float time = 0.5f;  // seconds after which a point of the path disappears
  float leastStep = 0.05f;
  // Width and colour along the ribbon, from its newest point at 0 to its oldest at 1.
  Curve width{{{0, 0.2f}, {1, 0}}};
  Gradient colour;

 protected:
  void OnWake() override;
  void OnDisabled() override;
  void OnLateFrame() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  struct Point {
    Vector3 place;
    float born;
  };

  std::vector<Point> _points;  // the oldest first
  std::vector<Vertex> _corners;
};

}  // namespace engine
