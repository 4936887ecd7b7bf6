#pragma once
#include "home/story/animation/AnimationItem.h"

/// A short idle animation after a turn animation. When it starts, DrawableObject controls the body's direction again
/// instead of the animation.
class ResetOrientationAnimItem : public AnimationItem {
 public:
  explicit ResetOrientationAnimItem(std::string name);

  void Play(Tessel::Construct::Person& person) override;
  void JumpToEnd(AnimationList& list, Tessel::Construct::Person& person) override;
  bool IsFinished(const PersonAnimationHelper& helper) const override;

 private:
  float _endTime = 0;
};
