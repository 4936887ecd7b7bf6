#pragma once
#include "home/scene/camera/AreaCurve.h"
#include "home/story/actions/ScreenplayAction.h"

class CameraShakeBehaviour;

/// Makes the camera follow a person, or stops it from following. When the screenplay ends, the camera always stops
/// following.
class CameraFocus : public ScreenplayAction {
 public:
  bool IsFocus = false;
  std::string PersonID;
  Vector2 FocusOffset;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

class CameraSetData : public TriggeredAction {
 public:
  std::string Data;  // "x,y" or "x,y,zoom"
  bool IsImmediate = false;
  bool IsFastFinish = true;
  AreaCurve SpeedCurve;

 protected:
  void DoAction() override;
  void Step() override;
};

class CameraMove : public ScreenplayAction {
 public:
  std::string MoveTarget;
  bool IsImmediate = false;
  bool IsFastFinish = true;

 protected:
  void Enter() override;
  void Step() override;
};

class CameraZoom : public ScreenplayAction {
 public:
  float ZoomTarget = 5;
  bool IsImmediate = false;

 protected:
  void Enter() override;
};

class CameraShake : public ScreenplayAction {
 public:
  bool IsFastFinish = true;
  float ShakeLevel = 0.3f;
  float ShakeTime = 1;
  float ShakeFps = 45;

 protected:
  void Enter() override;
  void Step() override;

 private:
  Ref<CameraShakeBehaviour> _shaker;
};

/// Sets whether the camera glides on after the player has dragged it. The player can drag the camera in both cases.
class CameraDraggable : public ScreenplayAction {
 public:
  bool IsDraggable = true;

 protected:
  void Enter() override;
};
