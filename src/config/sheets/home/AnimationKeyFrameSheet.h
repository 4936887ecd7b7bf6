#pragma once
#include "config/RowSheet.h"

class AnimationKeyFrameData : public TamberUtils::CSVData {
 public:
  std::string AnimationName;  // drawable id, "_" and name of the animation
  int FrameIndex = 0;         // at 30 frames per second
  std::string KeyName;
  std::vector<std::string> ParamArray;
};

/// Events at certain frames of a person's animations, such as footsteps, effects and props.
class AnimationKeyFrameSheet : public GroupedSheet<AnimationKeyFrameData, &AnimationKeyFrameData::AnimationName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Animation/AnimationKeyFrame";
  AnimationKeyFrameSheet() : GroupedSheet(CONFIG_PATH, 400) {}

  RowGroup<AnimationKeyFrameData> GetAnimationKeyFrameDataList(const std::string& AnimationName) const;
};
