#include "events/widgets/ActUiSizeAdjuster.h"

#include "engine/ui/Rectangle.h"

void ActUiSizeAdjuster::OnFrame() { Adjust(); }

void ActUiSizeAdjuster::AdjustOnce() {
  Adjust();
  SetEnabled(false);
}

void ActUiSizeAdjuster::Adjust() {
  if (!FromRect || !ToRect) return SetEnabled(false);
  const Vector2 wanted = FromRect->SizeDelta() + Offset;
  Vector2 size = ToRect->SizeDelta();
  if (EnableWidth) size.x = wanted.x;
  if (EnableHeight) size.y = wanted.y;
  if (size != ToRect->SizeDelta()) ToRect->SetSizeDelta(size);
}
