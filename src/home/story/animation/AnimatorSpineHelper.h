#pragma once

namespace engine {
class SkeletonSprite;
}

/// Lets the calls of a clip start the animations of a skeleton.
class AnimatorSpineHelper : public Component {
 public:
  void AnimatorPlaySpineStateLoop(const std::string& stateName);
  void AnimatorPlaySpineStateNotLoop(const std::string& stateName);

  Ref<SkeletonSprite> SkeletonAnimationComponent;

 private:
  void Play(const std::string& stateName, bool loop);
};
