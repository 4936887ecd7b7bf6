#pragma once

namespace engine {
class SkeletonSprite;
}

/// Plays animations of a skeleton. The functions are called by events in animation clips.
class AnimatorSpineHelper : public Component {
 public:
  void AnimatorPlaySpineStateLoop(const std::string& stateName);
  void AnimatorPlaySpineStateNotLoop(const std::string& stateName);

  Ref<SkeletonSprite> SkeletonAnimationComponent;

 private:
  void Play(const std::string& stateName, bool loop);
};
