#pragma once
#include "home/story/drawables/DrawableObject.h"

namespace engine {
class SkeletonSprite;
}

namespace Tessel::Construct {

/// A flat body: it idles and walks, always seen from the same side.
class DrawableSpine : public DrawableObject {
 public:
  Ref<Transform> GetTransformFoot() const override;
  /// All but the walk is the idle.
  void PlayAnimation(const std::string& anim, bool isCrossFade) override;
  bool IsAnimationPlaying(const std::string& anim) const override;
  bool IsCurrentAnimationLooping() const override;
  float GetAnimationTime() const override;
  /// Of the idle and the walk.
  std::optional<AnimationData> GetAnimationData(const std::string& animName) const override;

  /// A row of DirectionRenderData.
  int DegreeToDirection(float degree) const;
  bool IsAnimationLoop(const std::string& animName) const;

  static inline std::string PrefabResourcesPath = "Prefab/Spine";
  static inline std::vector<std::string> LoopAnimations{"zhanli", "zoulu"};
  /// For each direction the number that ends its animations' names, and whether they are mirrored.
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
  std::string _currentAnimationName;  // without the direction
};

}  // namespace Tessel::Construct
