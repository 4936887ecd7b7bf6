#include "home/story/animation/AnimationDataComp.h"

#include "engine/motion/Animator.h"

using Tessel::Construct::AnimationData;

void AnimationDataComp::OnWake() {
  for (const AnimationData& data : dataList) _animationDataDict.Set(data.AnimationName, data);
}

std::optional<AnimationData> AnimationDataComp::GetAnimationData(const std::string& animationName) const {
  const AnimationData* data = _animationDataDict.Find(animationName);
  return data ? std::optional(*data) : std::nullopt;
}

void AnimationDataComp::AddAnimationData(const AnimationData& data) { dataList.push_back(data); }

std::optional<AnimationData> AnimationDataCompExtension::GetAnimationData(Ref<Animator> animator,
                                                                          const std::string& animationName) {
  Ref<AnimationDataComp> known = animator ? animator->Object()->Get<AnimationDataComp>() : nullptr;
  return known ? known->GetAnimationData(animationName) : std::nullopt;
}
