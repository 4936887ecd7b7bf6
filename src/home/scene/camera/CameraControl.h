#pragma once
#include "engine/draw/Camera.h"
#include "home/scene/camera/AreaCurve.h"

class UIDraggableCamera;

/// Lets the game move and zoom the home's camera. UIDraggableCamera lets the player do the same.
class CameraControl : public Component {
 public:
  /// Makes the camera follow `trans` instead of its current targets. If `trans` is null, only changes the offset.
  void Focus(Ref<Transform> trans, Vector2 offset);
  /// Stops following the targets. The camera stays where it is.
  void UnFocus();
  void CameraMoveTo(Vector3 worldPos, bool isImmediate);
  void CameraMoveTo(Vector3 worldPos, bool isImmediate, const AreaCurve& curve);
  /// `size` is half the height of the view, in world units.
  void CameraZoom(float size, bool isImmediate);
  /// SetAsFastLocation() and SetAsFastZoom() make the camera jump to its goal in the next frame.
  void SetAsFastLocation();
  void SetAsFastZoom();
  /// Ends the current move to a position. If the camera has targets, it continues to follow them.
  void CancelForceMove();
  /// Returns true if the camera has no goal, or is as near to its goal as the bounds of the home allow.
  bool IsCameraStable() const;
  /// Returns the zoom to which the camera moves: half the height of the view, in world units.
  float FindRequiredSize() const;
  /// Makes the camera jump to its current goal and zoom, within this call.
  void SetStartPositionAndSize();
  /// Returns true if the bounds overlap or touch the view. The view counts as a flat rectangle at z = 0.
  bool IsInCamera(const Bounds& bound) const;
  /// Returns true if the point is inside the view. A point on the edge is outside.
  bool IsInCamera(Vector3 point) const;
  Bounds VisibleArea() const;

  float dampTime = 0.2f;
  float screenEdgeBuffer = 5;  // the zoom to which the camera moves: half the height of the view
  std::vector<Ref<Transform>> targets;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  bool IsMovedByGame() const { return _isForceMoving || !targets.empty(); }
  void UpdateDesiredPosition();
  /// Moves the camera one step towards its goal. UIDraggableCamera handles drags.
  void Move();
  void MoveOneStep();
  void UpdateZoom();

  Ref<Camera> controlCamera;
  Ref<UIDraggableCamera> _dragCamera;
  float zoomSpeed = 0;
  float _width = 0;  // half the width of the view, in the last frame
  Vector3 moveVelocity;
  Vector3 desiredPosition;
  Vector2 _focusOffset;
  bool _isForceMoving = false;
  bool _isFastLocation = false;
  bool _isFastZoom = false;
  std::optional<AreaCurve> _curve;  // speed curve of the current move
  float _curveTime = 0;
  Vector3 _velocityRate;
};
