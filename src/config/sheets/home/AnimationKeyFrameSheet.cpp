/*
 * Looks up the group of key frame rows that share one animation name.
 */
#include "config/sheets/home/AnimationKeyFrameSheet.h"

RowGroup<AnimationKeyFrameData> AnimationKeyFrameSheet::GetAnimationKeyFrameDataList(
    const std::string& AnimationName) const {
  return Find(AnimationName);
}
