#pragma once

/// Moves all children of FlyRoot to FlyTarget along a curve, one after another. Called by scripts.
class PPCWFlyObject : public Component {
 public:
  Ref<Transform> GetFlyRoot() const { return FlyRoot; }
  void FlyWithNodeChildren();
  /// Moves one object to FlyTarget and hides it there. Starts after `flyDelay` seconds.
  void FlyAction(Ref<Transform> flyObj, float flyDelay);

  Ref<Transform> FlyRoot;
  Ref<Transform> FlyTarget;
  float FlyDelayOffset = 0;           // seconds between the starts of two objects
  float ControlMidOffsetPercent = 0;  // height of the curve's middle; 0: same as the start, 1: same as the target
  float Duration = 0.6f;
  float ZoomFactor = 3;  // scale of the objects at the target
};
