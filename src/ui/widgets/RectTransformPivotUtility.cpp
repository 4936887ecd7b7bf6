#include "ui/widgets/RectTransformPivotUtility.h"

void RectTransformPivotUtility::SetPivot(Ref<Rectangle> rectangle, Vector2 pivot) {
  if (!rectangle) return;
  Transform& place = *rectangle->GetTransform();
  Vector2 share = pivot - rectangle->Pivot(), size = rectangle->Size();
  Vector3 way(size.x * share.x * place.LocalScale().x, size.y * share.y * place.LocalScale().y, 0);
  Vector3 position = place.LocalPosition() + place.LocalRotation() * way;
  rectangle->SetPivot(pivot);
  place.SetLocalPosition(position);
}

void RectTransformPivotUtility::SetPivotInDoTween(Ref<Rectangle> rectangle, Vector2 pivot) {
  if (CanSetPivot(rectangle)) SetPivot(rectangle, pivot);
}

void RectTransformPivotUtility::ResetPivotInDoTween(Ref<Rectangle> rectangle) { SetPivot(rectangle, PivotCenter); }

bool RectTransformPivotUtility::CanSetPivot(Ref<Rectangle> rectangle) {
  return rectangle && CheckIsReset(rectangle->Pivot());
}

bool RectTransformPivotUtility::CheckIsReset(Vector2 pivot) { return pivot == PivotCenter; }
