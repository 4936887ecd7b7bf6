#pragma once
#include "config/RowSheet.h"

class AnimationStateInfoData : public TamberUtils::CSVData {
 public:
  std::string AnimationName;
  std::string RequireAnimation;      // leads into it
  std::string LoopAnimationName;     // follows it
  std::string ReverseAnimationName;  // played backwards, undoes it
};

/// How a person gets into a pose and out of it again.
class AnimationStateInfoSheet : public KeyedSheet<AnimationStateInfoData, &AnimationStateInfoData::AnimationName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Animation/AnimationStateInfo";
  AnimationStateInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const AnimationStateInfoData> GetAnimationStateInfoData(const std::string& AnimationName) const;
};
