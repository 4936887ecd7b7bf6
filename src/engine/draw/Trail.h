#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/particles/Gradient.h"
#include "engine/motion/Curve.h"

namespace engine {

/// A ribbon along the way that its object has come. Switching the object off forgets the way.
class Trail : public Drawing {
 public:
  void Clear() { _points.clear(); }
  int PointCount() const { return static_cast<int>(_points.size()); }

  float time = 0.5f;  // seconds that a point lives
  float leastStep = 0.05f;
  // From the head at 0 to the oldest point at 1.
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
