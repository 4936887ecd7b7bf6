#pragma once
#include "engine/motion/Timeline.h"

class EnterTutorialBehaviour : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;

  int TutorialId = 0;
};

/// Starts a tutorial when its timeline starts, wherever on it the clip lies.
class EnterTutorialClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  int TutorialId = 0;
};
