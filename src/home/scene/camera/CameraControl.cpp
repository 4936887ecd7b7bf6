#include "home/scene/camera/CameraControl.h"

#include "engine/draw/Display.h"
#include "engine/motion/tweens/Easing.h"
#include "engine/motion/tweens/SpringMover.h"
#include "home/scene/camera/UIDraggableCamera.h"

void CameraControl::OnWake() {
  controlCamera = Object()->FindInTree<Camera>();
  _dragCamera = Object()->Get<UIDraggableCamera>();
  desiredPosition = GetTransform()->Position();
}

void CameraControl::OnFrame() {
  Move();
  UpdateZoom();
  _isFastLocation = _isFastZoom = false;
}

void CameraControl::Focus(Ref<Transform> trans, Vector2 offset) {
  if (trans) {
    targets.clear();
    _curve.reset();
  } else if (std::ranges::any_of(targets, [](const Ref<Transform>& target) { return !target; })) {
    return;
  }
  _focusOffset = offset;
  targets.push_back(trans);
}

void CameraControl::UnFocus() {
  _focusOffset = {};
  targets.clear();
}

void CameraControl::CameraMoveTo(Vector3 worldPos, bool isImmediate) {
  targets.clear();
  _curve.reset();
  desiredPosition = {worldPos.x, worldPos.y, GetTransform()->Position().z};
  _isForceMoving = true;
  if (Ref<SpringMover> spring = Object()->Get<SpringMover>()) spring->SetEnabled(false);
  if (isImmediate) SetAsFastLocation();
}

void CameraControl::CameraMoveTo(Vector3 worldPos, bool isImmediate, const AreaCurve& curve) {
  CameraMoveTo(worldPos, isImmediate);
  if (curve.Area() <= 0) return;
  _curve = curve;
  _curveTime = 0;
  _velocityRate = (desiredPosition - GetTransform()->Position()) / curve.Area();
}

void CameraControl::CameraZoom(float size, bool isImmediate) {
  screenEdgeBuffer = size;
  if (isImmediate) SetAsFastZoom();
}

void CameraControl::SetAsFastLocation() { _isFastLocation = true; }
void CameraControl::SetAsFastZoom() { _isFastZoom = true; }

void CameraControl::CancelForceMove() {
  _isForceMoving = false;
  _curve.reset();
}

bool CameraControl::IsCameraStable() const {
  if (!IsMovedByGame()) return true;  // no goal, for example because the player drags the view
  Vector3 goal = _dragCamera ? _dragCamera->ClampToBounds(desiredPosition) : desiredPosition;
  Vector3 way = goal - GetTransform()->Position();
  return Vector3::Dot(way, way) <= 0.01f;
}

float CameraControl::FindRequiredSize() const { return screenEdgeBuffer; }

void CameraControl::SetStartPositionAndSize() {
  UpdateDesiredPosition();
  GetTransform()->SetPosition(desiredPosition);
  controlCamera->SetHalfHeight(FindRequiredSize());
}

bool CameraControl::IsInCamera(const Bounds& bound) const { return VisibleArea().Overlaps(bound); }

bool CameraControl::IsInCamera(Vector3 point) const {
  Bounds area = VisibleArea();
  return std::abs(point.x - area.centre.x) < area.size.x / 2 && std::abs(point.y - area.centre.y) < area.size.y / 2;
}

/// Sets the goal to the average position of the active targets. If no target is active, the goal doesn't change.
void CameraControl::UpdateDesiredPosition() {
  std::erase(targets, nullptr);  // removes destroyed targets, which would block the camera for ever
  Vector2 sum;
  float count = 0;
  for (const Ref<Transform>& target : targets)
    if (target && target->Object()->Active()) {
      sum += target->Position();
      ++count;
    }
  if (count == 0) return;
  Vector2 goal = sum / count + _focusOffset;
  desiredPosition = {goal.x, goal.y, GetTransform()->Position().z};
}

void CameraControl::Move() {
  UpdateDesiredPosition();
  const bool steps = IsMovedByGame();
  if (!steps && !_isFastLocation) return;
  if (steps) MoveOneStep();
  if (_isFastLocation) GetTransform()->SetPosition(desiredPosition);
  if (_dragCamera) _dragCamera->ConstrainToBounds(true, 0);
  if (_isForceMoving && IsCameraStable()) CancelForceMove();
}

void CameraControl::MoveOneStep() {
  const Vector3 position = GetTransform()->Position();
  if (!_curve)
    return GetTransform()->SetPosition(SmoothDamp(position, desiredPosition, moveVelocity, dampTime, Clock::Delta()));
  _curveTime += Clock::Delta();
  if (_curveTime < _curve->AniCurve.Length())
    return GetTransform()->SetPosition(position + _velocityRate * (_curve->AniCurve.At(_curveTime) * Clock::Delta()));
  GetTransform()->SetPosition(desiredPosition);
  _curve.reset();
}

void CameraControl::UpdateZoom() {
  const float before = controlCamera->HalfHeight();
  const float size =
      _isFastZoom ? FindRequiredSize() : SmoothDamp(before, FindRequiredSize(), zoomSpeed, dampTime, Clock::Delta());
  controlCamera->SetHalfHeight(size);
  // The view may have grown, by a zoom or by a change of the window size. At the edge of the home it would then show
  // the area outside, so move it back.
  const float width = size * Display::Aspect(), widthBefore = std::exchange(_width, width);
  if ((size > before || width > widthBefore) && _dragCamera)
    _dragCamera->ConstrainToBounds(true, UIDraggableCamera::Overrun);
}

Bounds CameraControl::VisibleArea() const {
  const Rect pixels = controlCamera->PixelArea();
  Vector2 low = controlCamera->ScreenToWorld({pixels.x, pixels.y});
  Vector2 high = controlCamera->ScreenToWorld({pixels.Right(), pixels.Top()});
  return {(low + high) / 2, high - low};
}
