#pragma once
#include "config/RowSheet.h"

class AnimationStateInfoData : public TamberUtils::CSVData {
 public:
  std::string AnimationName;
  std::string RequireAnimation;      // must be played before this animation
  std::string LoopAnimationName;     // is played in a loop after this animation
  std::string ReverseAnimationName;  // is played backwards to leave the pose
};

/// The animations that bring a person into a pose and out of it again.
class AnimationStateInfoSheet : public KeyedSheet<AnimationStateInfoData, &AnimationStateInfoData::AnimationName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Animation/AnimationStateInfo";
  AnimationStateInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const AnimationStateInfoData> GetAnimationStateInfoData(const std::string& AnimationName) const;
};
