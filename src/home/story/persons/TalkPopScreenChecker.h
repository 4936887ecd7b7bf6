#pragma once
#include "engine/script/ScriptFunction.h"

namespace engine {
class BoxCollider;
class Rectangle;
}  // namespace engine

/// Keeps a bubble over whoever talks and inside the walls along the screen's edges. The bubble's pivot is its lower
/// left corner, and a box collider covers it.
class TalkPopScreenChecker : public Component {
 public:
  PROPERTY Ref<Transform> CacheTransform() const { return Place(); }
  /// Measures the bubble.
  void Init(float width, float height);
  /// Puts the bubble where it belongs. It does so by itself from its second frame on.
  void UpdatePopPosition();
  /// Runs after every placement, with whatever was given for it.
  void SetOnLateUpdate(Callback<void(ScriptResults)> pOnLateUpdate, const ScriptResults& pUserData = {});

  Ref<Rectangle> TransArrowDown, TransArrowUp;
  Ref<Transform> TransFollowTarget;
  Ref<Transform> TransFollowTargetArrow;  // for scripts only
  float WidthGap = 40;                    // between the arrow and the bubble's ends

 protected:
  void OnWake() override;
  void OnLateFrame() override;

 private:
  Vector3 CalculatePopPosition(Vector3 target) const;
  Ref<Rectangle> ActiveArrow(Vector3 target);
  void UpdateArrowPosition(Ref<Rectangle> arrow, Vector3 target) const;

  AUTHORED Vector3 _heightOffset{0.15f, 1, 0};
  Ref<BoxCollider> _boxCollider;
  Vector2 _collideFrame, _collideOffset;  // in the world
  float _arrowPosMax = 0;
  Callback<void(ScriptResults)> _onLateUpdate;
  ScriptResults _lateUpdateUserData;
};
