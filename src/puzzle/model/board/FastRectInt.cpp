/*
 * Converts a Rect to integer cell bounds and keeps them ordered.
 */
#include "puzzle/model/board/FastRectInt.h"

FastRectInt::FastRectInt(const Rect& rect)
    : xMin(ToInt(rect.x)), xMax(ToInt(rect.Right())), yMin(ToInt(rect.y)), yMax(ToInt(rect.Top())) {
  Validate();
}

void FastRectInt::Validate() {
  if (xMax < xMin) Swap(xMin, xMax);
  if (yMax < yMin) Swap(yMin, yMax);
  // Comes after the swaps, so that neither size is negative.
  width = xMax - xMin;
  height = yMax - yMin;
}

Vector2 FastRectInt::Center() const { return Vector2(xMin + xMax, yMin + yMax) * 0.5f; }
