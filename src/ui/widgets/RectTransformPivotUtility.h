#pragma once
#include "engine/ui/Rectangle.h"

/// Changes the point about which a rectangle turns and grows, and leaves it where it is seen. None is passed over.
class RectTransformPivotUtility {
 public:
  static inline const Vector2 PivotCenter{0.5f, 0.5f};
  static inline const Vector2 PivotUpCenter{0.5f, 1};
  static inline const Vector2 PivotDownCenter{0.5f, 0};
  static inline const Vector2 PivotLeftCenter{0, 0.5f};
  static inline const Vector2 PivotRightCenter{1, 0.5f};

  static void SetPivot(Ref<Rectangle> rectangle, Vector2 pivot);
  /// Only from the centre: the first of several motions decides.
  static void SetPivotInDoTween(Ref<Rectangle> rectangle, Vector2 pivot);
  static void ResetPivotInDoTween(Ref<Rectangle> rectangle);
  static bool CanSetPivot(Ref<Rectangle> rectangle);
  static bool CheckIsReset(Vector2 pivot);
};
