#pragma once
#include "home/story/drawables/DrawableObject.h"

namespace engine {
class SkeletonSprite;
}

namespace Tessel::Construct {

/// A 2D body. It has only an idle and a walk animation, and is always seen from the same side.
class DrawableSpine : public DrawableObject {
 public:
  Ref<Transform> GetTransformFoot() const override;
  /// Any name other than the walk plays the idle animation.
  void PlayAnimation(const std::string& anim, bool isCrossFade) override;
  bool IsAnimationPlaying(const std::string& anim) const override;
  bool IsCurrentAnimationLooping() const override;
  float GetAnimationTime() const override;
  /// Only returns data for the idle and the walk animation.
  std::optional<AnimationData> GetAnimationData(const std::string& animName) const override;

  /// Returns an index in DirectionRenderData. Currently this is always the same index.
  int DegreeToDirection(float degree) const;
  /// True for the idle and the walk animation, whether they are playing or not.
  bool IsAnimationLoop(const std::string& animName) const;

  static inline std::string PrefabResourcesPath = "Prefab/Spine";
  static inline std::vector<std::string> LoopAnimations{"zhanli", "zoulu"};
  /// For each direction: the number at the end of the animation names, and the sign of the x scale (-1 mirrors the
  /// body).
  static inline std::vector<Vector2Int> DirectionRenderData{{4, -1}, {3, -1}, {2, 1}, {3, 1},
                                                            {4, 1},  {5, 1},  {6, 1}, {5, -1}};

 protected:
  bool Init(const std::string& name) override;
  void UpdateFrameSelf(float deltaTime) override;
  void SetBodyDegree(float degree) override;
  void SetAlpha(float alpha) override;

 private:
  Ref<SkeletonSprite> _skeletonAniamtion;
  int _currentDirection = 3;
  std::string _currentAnimationName;  // name of the animation, without the number of the direction
};

}  // namespace Tessel::Construct
