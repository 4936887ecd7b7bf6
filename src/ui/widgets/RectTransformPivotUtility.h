#pragma once
#include "engine/ui/Rectangle.h"

/// Changes a rectangle's pivot, the point around which it rotates and scales, without moving the rectangle. Does
/// nothing if the rectangle is null.
class RectTransformPivotUtility {
 public:
  static inline const Vector2 PivotCenter{0.5f, 0.5f};
  static inline const Vector2 PivotUpCenter{0.5f, 1};
  static inline const Vector2 PivotDownCenter{0.5f, 0};
  static inline const Vector2 PivotLeftCenter{0, 0.5f};
  static inline const Vector2 PivotRightCenter{1, 0.5f};

  static void SetPivot(Ref<Rectangle> rectangle, Vector2 pivot);
  /// Changes the pivot only if it is still in the centre. So if several tweens run at the same time, the first one
  /// chooses the pivot.
  static void SetPivotInDoTween(Ref<Rectangle> rectangle, Vector2 pivot);
  /// Moves the pivot back to the centre.
  static void ResetPivotInDoTween(Ref<Rectangle> rectangle);
  /// Returns true if the pivot is in the centre. Otherwise another tween is using it.
  static bool CanSetPivot(Ref<Rectangle> rectangle);
  static bool CheckIsReset(Vector2 pivot);
};
