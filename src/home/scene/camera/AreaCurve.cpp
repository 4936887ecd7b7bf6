#include "home/scene/camera/AreaCurve.h"

#include "framework/utilities/MathUtility.h"

void AreaCurve::FreshArea() {
  if (!AniCurve.Keys().empty()) _area = MathUtility::GetArea(AniCurve);
}
