#pragma once
#include "engine/motion/Curve.h"
#include "framework/Singleton.h"

/// Shared animation curves. Their values are set on the component in "LoginScene".
class CurveManager : public MarlowFramework::Singleton<CurveManager> {
 public:
  Curve CommonBtnAnim;       // easing of a button that returns to its size after a press
  Curve FacilityBlinkCurve;  // brightness of a facility while the player chooses its style
  Curve FacilityMoveAnim;    // easing of a facility that slides into its place
};
