#pragma once
#include "engine/script/ScriptFunction.h"

namespace engine {
class BoxCollider;
class Rectangle;
}  // namespace engine

/// Keeps a speech bubble above the talking person and on the screen. Colliders along the screen's edges are the walls
/// that stop it. The bubble's pivot must be its lower left corner, and its box collider must cover it.
class TalkPopScreenChecker : public Component {
 public:
  PROPERTY Ref<Transform> CacheTransform() const { return GetTransform(); }
  /// Sets the size of the bubble.
  void Init(float width, float height);
  /// Moves the bubble to its place. This happens automatically from the bubble's second frame on.
  void UpdatePopPosition();
  /// Sets a callback that is called every frame after the bubble was moved. `pUserData` is passed to it.
  void SetOnLateUpdate(Callback<void(ScriptResults)> pOnLateUpdate, const ScriptResults& pUserData = {});

  Ref<Rectangle> TransArrowDown, TransArrowUp;
  Ref<Transform> TransFollowTarget;
  Ref<Transform> TransFollowTargetArrow;  // only used by scripts
  float WidthGap = 40;                    // minimum distance of the arrow from the bubble's ends

 protected:
  void OnWake() override;
  void OnLateFrame() override;

 private:
  Vector3 CalculatePopPosition(Vector3 target) const;
  /// Shows the bubble's lower or upper arrow, whichever is nearer to the person, and hides the other one.
  Ref<Rectangle> ActiveArrow(Vector3 target);
  /// Moves the arrow along the edge of the bubble, so that it points to the person.
  void UpdateArrowPosition(Ref<Rectangle> arrow, Vector3 target) const;

  AUTHORED Vector3 _heightOffset{0.15f, 1, 0};
  Ref<BoxCollider> _boxCollider;
  Vector2 _collideFrame, _collideOffset;  // size and offset of the box collider in world space
  float _arrowPosMax = 0;
  Callback<void(ScriptResults)> _onLateUpdate;
  ScriptResults _lateUpdateUserData;
};
