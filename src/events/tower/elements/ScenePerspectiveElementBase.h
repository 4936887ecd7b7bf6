#pragma once
#include "engine/motion/tweens/Tween.h"

class PocketSceneElementsInfoData;
namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine

/// Something around the tower, near or far: it moves with the scroll at a speed of its own.
class ScenePerspectiveElementBase : public Component {
 public:
  void Init(const PocketSceneElementsInfoData& row, float lastCurLayerToTopOffset);
  void InitTransform(const PocketSceneElementsInfoData& row);
  /// Without a state its animator stays as the template has it.
  void InitAnim(const std::string& state);
  /// How far below the line's parent its floor's top edge lies.
  void OnScroll(float curLayerToTopOffset);
  /// Its floor has come back before it was gone.
  void ReUseInit(float curLayerToTopOffset);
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
