#pragma once
#include "home/story/animation/AnimationData.h"

namespace engine {
class Animator;
}

/// Beside the animator of a figure or prop: the animations that it knows.
class AnimationDataComp : public Component {
 public:
  std::optional<Tessel::Construct::AnimationData> GetAnimationData(const std::string& animationName) const;
  /// For tools: it is found once the component wakes.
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
