#pragma once

/// Sends all children of a node to a target, one after another, along a curve. Scripts call it.
class PPCWFlyObject : public Component {
 public:
  Ref<Transform> GetFlyRoot() const { return FlyRoot; }
  void FlyWithNodeChildren();
  void FlyAction(Ref<Transform> flyObj, float flyDelay);

  Ref<Transform> FlyRoot;
  Ref<Transform> FlyTarget;
  float FlyDelayOffset = 0;           // between two starts
  float ControlMidOffsetPercent = 0;  // how high the curve bends: 0 is the start's height, 1 the target's
  float Duration = 0.6f;
  float ZoomFactor = 3;  // their scale at the target
};
