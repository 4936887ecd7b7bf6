#pragma once
#include "engine/motion/Curve.h"

/// The speed of a camera move over time. The speed is scaled by the area below the curve, so that the camera arrives
/// exactly at the end of the curve.
class AreaCurve {
 public:
  /// Recalculates the area. Call this after a change of the curve.
  void FreshArea();
  PROPERTY float Area() const { return _area; }

  Curve AniCurve;

 private:
  AUTHORED float _area = 0;
};
