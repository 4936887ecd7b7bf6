#include "puzzle/model/board/FastRectInt.h"

FastRectInt::FastRectInt(const Rect& rect)
    : xMin(ToInt(rect.x)), xMax(ToInt(rect.Right())), yMin(ToInt(rect.y)), yMax(ToInt(rect.Top())) {
  Validate();
}

void FastRectInt::Validate() {
  if (xMax < xMin) std::swap(xMin, xMax);
  if (yMax < yMin) std::swap(yMin, yMax);
  width = xMax - xMin;
  height = yMax - yMin;
}

Vector2 FastRectInt::Center() const { return Vector2(xMin + xMax, yMin + yMax) * 0.5f; }
