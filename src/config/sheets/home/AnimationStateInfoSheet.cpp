/*
 * Looks up the row that links an animation to its lead-in, loop and exit animations.
 */
#include "config/sheets/home/AnimationStateInfoSheet.h"

Shared<const AnimationStateInfoData> AnimationStateInfoSheet::GetAnimationStateInfoData(
    const std::string& AnimationName) const {
  return Find(AnimationName);
}
