#pragma once
#include "engine/motion/Curve.h"
#include "framework/Singleton.h"

/// Curves that many share; their values stand on its object in "LoginScene".
class CurveManager : public MarlowFramework::Singleton<CurveManager> {
 public:
  Curve CommonBtnAnim;       // a button springs back
  Curve FacilityBlinkCurve;  // the brightness of a facility that is being chosen
  Curve FacilityMoveAnim;    // an effect moves
};
