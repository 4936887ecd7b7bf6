#pragma once
#include "engine/motion/tweens/Tween.h"

class PocketSceneElementsInfoData;
namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine

/// A piece of scenery beside the tower. It scrolls at its own speed, depending on its distance (parallax).
class ScenePerspectiveElementBase : public Component {
 public:
  void Init(const PocketSceneElementsInfoData& row, float lastCurLayerToTopOffset);
  void InitTransform(const PocketSceneElementsInfoData& row);
  /// Plays this animation state. If `state` is empty, the animator keeps the settings of the prefab.
  void InitAnim(const std::string& state);
  /// `curLayerToTopOffset` is the distance from the top edge of the scroll view's parent down to the top edge of the
  /// floor that this element belongs to.
  void OnScroll(float curLayerToTopOffset);
  /// Fades in again when the element's floor comes back into range before the element was destroyed.
  void ReUseInit(float curLayerToTopOffset);
  /// Fades the element out. Called when its floor is out of range.
  void Outing();

  PROPERTY float PerspectiveSpeed() const { return _speed; }

  Ref<CanvasGroup> AlphaCanvasGroup;
  float AlphaInDuration = 2;
  float AlphaOutDuration = 2;
  Ref<engine::Animator> Animator;

 private:
  void FadeIn();

  Tween _alphaTween;
  float _x = 0;
  float _speed = 0;
  float _offsetY = 0;
};
