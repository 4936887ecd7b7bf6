#pragma once
#include "home/story/animation/AnimationItem.h"

/// A moment of idling after a turn, which hands the facing back from the animation to the drawable.
class ResetOrientationAnimItem : public AnimationItem {
 public:
  explicit ResetOrientationAnimItem(std::string name);

  void Play(Tessel::Construct::Person& person) override;
  void JumpToEnd(AnimationList& list, Tessel::Construct::Person& person) override;
  bool IsFinished(const PersonAnimationHelper& helper) const override;

 private:
  float _endTime = 0;
};
