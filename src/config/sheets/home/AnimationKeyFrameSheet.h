#pragma once
#include "config/RowSheet.h"

class AnimationKeyFrameData : public TamberUtils::CSVData {
 public:
  std::string AnimationName;  // the drawable, "_" and the animation
  int FrameIndex = 0;         // at 30 a second
  std::string KeyName;
  std::vector<std::string> ParamArray;
};

/// What happens in the course of a person's animations: steps, effects, props.
class AnimationKeyFrameSheet : public GroupedSheet<AnimationKeyFrameData, &AnimationKeyFrameData::AnimationName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Animation/AnimationKeyFrame";
  AnimationKeyFrameSheet() : GroupedSheet(CONFIG_PATH, 400) {}

  RowGroup<AnimationKeyFrameData> GetAnimationKeyFrameDataList(const std::string& AnimationName) const;
};
