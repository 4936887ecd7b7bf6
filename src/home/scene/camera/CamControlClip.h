#pragma once
#include "engine/motion/Timeline.h"

class CamControlBehaviour : public ClipBehaviour {
 public:
  void ProcessFrame(float weight) override;

  Ref<Transform> TargetTrans;
  std::optional<float> LensSize;
  bool clipPlayed = false;
};

/// A timeline clip that moves the story camera to an object when the clip starts.
class CamControlClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  std::string TargetTrans;  // name of the object; the Director of the timeline finds it
  float LensSize = 0;       // half the height of the new view, in units of the scene; 0 keeps the zoom
};
