#pragma once
#include "engine/motion/Director.h"

/// For tests: plays a timeline when the F key is pressed, in any scene.
class TimelineOwner : public Component {
 public:
  Ref<Director> mDirector;
  Asset<Timeline> asset;

 protected:
  void OnWake() override;
  void OnFrame() override;
};
