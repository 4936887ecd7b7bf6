#pragma once
#include "engine/motion/Director.h"

/// For trying a timeline out: plays it on the key F, in any scene.
class TimelineOwner : public Component {
 public:
  Ref<Director> mDirector;
  Asset<Timeline> asset;

 protected:
  void OnWake() override;
  void OnFrame() override;
};
