#include "home/story/animation/AnimatorSpineHelper.h"

#include "engine/motion/skeletons/SkeletonSprite.h"

void AnimatorSpineHelper::AnimatorPlaySpineStateLoop(const std::string& stateName) { Play(stateName, true); }
void AnimatorSpineHelper::AnimatorPlaySpineStateNotLoop(const std::string& stateName) { Play(stateName, false); }

void AnimatorSpineHelper::Play(const std::string& stateName, bool loop) {
  if (!SkeletonAnimationComponent) return;
  SkeletonAnimationComponent->Initialise(false);
  SkeletonAnimationComponent->Play(stateName, loop);
}
