#pragma once
#include "engine/motion/Timeline.h"

class CamControlBehaviour : public ClipBehaviour {
 public:
  void ProcessFrame(float weight) override;

  Ref<Transform> TargetTrans;
  bool clipPlayed = false;
};

/// Sends the story camera to an object, once.
class CamControlClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  std::string TargetTrans;  // a name that the director resolves
};
