#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/StateListener.h"

/// On a state of an animator: raises a trigger a random time after each entry.
class TriggerWithInterval : public StateListener {
 public:
  void OnStateEnter(Ref<Animator> animator, const StateFacts& stateInfo, int layerIndex) override;

  float intervalMin = 0;
  float intervalMax = 0;
  std::string trigger;
};
