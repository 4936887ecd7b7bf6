#pragma once
#include "engine/draw/Camera.h"
#include "home/scene/camera/AreaCurve.h"

class UIDraggableCamera;

/// Moves and zooms the home's camera for the game; UIDraggableCamera does so for the player.
class CameraControl : public Component {
 public:
  /// Follows it from now on, and nothing else. None only changes the offset.
  void Focus(Ref<Transform> trans, Vector2 offset);
  void UnFocus();
  void CameraMoveTo(Vector3 worldPos, bool isImmediate);
  void CameraMoveTo(Vector3 worldPos, bool isImmediate, const AreaCurve& curve);
  void CameraZoom(float size, bool isImmediate);
  /// Jumps in the next step.
  void SetAsFastLocation();
  void SetAsFastZoom();
  void CancelForceMove();
  /// It is on no way, or has come as near to its goal as the bounds allow.
  bool IsCameraStable() const;
  float FindRequiredSize() const;
  void SetStartPositionAndSize();
  /// Touching counts, and the view is flat at z = 0.
  bool IsInCamera(const Bounds& bound) const;
  /// The edge does not count.
  bool IsInCamera(Vector3 point) const;
  Bounds VisibleArea() const;

  float dampTime = 0.2f;
  float screenEdgeBuffer = 5;  // the half height that it is heading for
  std::vector<Ref<Transform>> targets;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  bool IsOnItsWay() const { return _isForceMoving || !targets.empty(); }
  void FindAveragePosition();
  void Move();
  void MoveOneStep();
  void Zoom();

  Ref<Camera> controlCamera;
  Ref<UIDraggableCamera> _dragCamera;
  float zoomSpeed = 0;
  float _width = 0;  // of the view
  Vector3 moveVelocity;
  Vector3 desiredPosition;
  Vector2 _focusOffset;
  bool _isForceMoving = false;
  bool _isFastLocation = false;
  bool _isFastZoom = false;
  std::optional<AreaCurve> _curve;  // of the move under way
  float _curveTime = 0;
  Vector3 _velocityRate;
};
