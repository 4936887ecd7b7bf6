#include "home/scene/regions/LayoutTransformHelper.h"

float LayoutTransformHelper::CalculateZ(Vector3 basePos, Vector3 curPos) { return (curPos - basePos).y * _zFactor; }

float LayoutTransformHelper::StepValue(float value, float step) { return std::floor(value / step) * step; }

void LayoutTransformHelper::StepPosition(Ref<Transform> t) {
  const Vector3 at = t->LocalPosition();
  t->SetLocalPosition({StepValue(at.x, _step), StepValue(at.y, _step), 0});
}

void LayoutTransformHelper::StepRotation(Ref<Transform> t) { t->SetLocalAngles({}); }

void LayoutTransformHelper::StepScale(Ref<Transform> t) {
  auto whole = [](float factor) { return StepValue(std::max(factor, 1.0f), 1); };
  const Vector3 scale = t->LocalScale();
  t->SetLocalScale({whole(scale.x), whole(scale.y), whole(scale.z)});
}

void LayoutTransformHelper::LayoutTransform(Ref<Transform> t, bool isAlignPos, bool isAlignRotation,
                                            bool isAlignScale) {
  if (isAlignPos) StepPosition(t);
  if (isAlignRotation) StepRotation(t);
  if (isAlignScale) StepScale(t);
}
