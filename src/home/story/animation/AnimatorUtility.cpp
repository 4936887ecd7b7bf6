#include "home/story/animation/AnimatorUtility.h"

#include "engine/motion/Animator.h"

float AnimatorUtility::GetClipLength(Ref<Animator> animator, const std::string& animationName) {
  return animator ? animator->ClipLength(animationName) : 0;
}
