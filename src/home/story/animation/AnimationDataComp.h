#pragma once
#include "home/story/animation/AnimationData.h"

namespace engine {
class Animator;
}

/// The list of animations that a person or prop has. Must be on the same object as the animator.
class AnimationDataComp : public Component {
 public:
  std::optional<Tessel::Construct::AnimationData> GetAnimationData(const std::string& animationName) const;
  /// Adds an animation. Has no effect after the component's OnWake().
  void AddAnimationData(const Tessel::Construct::AnimationData& data);

  std::vector<Tessel::Construct::AnimationData> dataList;

 protected:
  void OnWake() override;

 private:
  Table<std::string, Tessel::Construct::AnimationData> _animationDataDict;
};

struct AnimationDataCompExtension {
  static std::optional<Tessel::Construct::AnimationData> GetAnimationData(Ref<Animator> animator,
                                                                          const std::string& animationName);
};
