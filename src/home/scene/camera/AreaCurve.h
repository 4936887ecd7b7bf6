#pragma once
#include "engine/motion/Curve.h"

/// The speed of a camera move over time. Its area scales it, so that the whole curve covers the whole way.
class AreaCurve {
 public:
  /// After a change of the curve.
  void FreshArea();
  PROPERTY float Area() const { return _area; }

  Curve AniCurve;

 private:
  AUTHORED float _area = 0;
};
