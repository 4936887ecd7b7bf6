#pragma once
#include "engine/motion/Timeline.h"

class EnterTutorialBehaviour : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;

  int TutorialId = 0;
};

/// A timeline clip that starts a tutorial. The tutorial starts together with the timeline, wherever the clip is on it.
class EnterTutorialClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  int TutorialId = 0;
};
