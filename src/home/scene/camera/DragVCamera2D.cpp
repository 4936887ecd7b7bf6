#include "home/scene/camera/DragVCamera2D.h"

#include "engine/draw/Display.h"
#include "engine/motion/tweens/Easing.h"
#include "engine/ui/Pointers.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/VirtualCamera.h"
#include "home/scene/camera/VCamManager.h"

namespace {

constexpr float SmoothTime = 0.1f;

Vector2 MiddleOfThePointers() {
  const auto& fingers = Pointers::Fingers();
  if (fingers.empty()) return Pointers::Position();
  Vector2 sum;
  for (const auto& finger : fingers) sum += finger.position;
  return sum / static_cast<float>(fingers.size());
}

/// A view that is too large for the room stands in its middle.
float Between(float value, float low, float high) {
  return low <= high ? std::clamp(value, low, high) : (low + high) / 2;
}

}  // namespace

void DragVCamera2D::OnWake() {
  const Vector2 size = AreaBox->Size();
  const Vector2 corner = Vector2(AreaBox->Place()->Position()) + AreaBox->Offset() - size / 2;
  rect = {corner.x, corner.y, size.x, size.y};
  TargetPos = cam->Place()->Position();
}

void DragVCamera2D::OnFrame() {
  if (!CamInputControl || VCamManager::Instance()->IspointerOverUI()) {
    // A finger that is still down afterwards starts anew: the way that it went meanwhile is no drag.
    _isDragging = false;
    lastTouchCount = 0;
    return;
  }
  Zoom();
  Pan();
  lastTouchCount = Pointers::Fingers().size();
}

void DragVCamera2D::Zoom() {
  const auto& fingers = Pointers::Fingers();
  float amount = Pointers::WheelAxis() * zoomSens;
  if (fingers.size() == 2) {
    const float distance = Vector2::Distance(fingers[0].position, fingers[1].position);
    const float screenDis = Display::Area().Centre().Length();
    amount = lastTouchCount == 2 ? (distance - lastDistance) / screenDis : 0;
    lastDistance = distance;
  }
  if (amount != 0) cam->LensSize = std::clamp((1 - amount) * cam->LensSize, minZoom, maxZoom);
}

void DragVCamera2D::Pan() {
  const size_t touchCount = Pointers::Fingers().size();
  const bool held = touchCount > 0 || Pointers::Held();
  if (held) {
    Ref<Camera> main = Camera::Main();
    const Vector2 at = main->ScreenToWorld(MiddleOfThePointers()) - main->Place()->Position();
    if (_isDragging && touchCount == lastTouchCount) TargetPos -= Vector3(at - lastPos);
    lastPos = at;
  }
  _isDragging = held;
  TargetPos = Inside(TargetPos, held ? Edge : Vector2());
  Approach(SmoothTime);
}

void DragVCamera2D::Lead(Vector2 to, float smoothTime) {
  TargetPos = Inside({to.x, to.y, TargetPos.z}, {});
  Approach(smoothTime);
}

/// A view that grows at the edge, perhaps with its window, would show what lies beyond the box until it is there. That
/// push gives it no speed, or it would swing.
void DragVCamera2D::Approach(float smoothTime) {
  const Vector3 from = Inside(cam->Place()->Position(), Edge);
  cam->Place()->SetPosition(Inside(SmoothDamp(from, TargetPos, velocity, smoothTime, Clock::Delta()), Edge));
}

Vector3 DragVCamera2D::Inside(Vector3 place, Vector2 margin) const {
  const Vector2 inset = Vector2(cam->LensSize * Display::Aspect(), cam->LensSize) - margin;
  return {Between(place.x, rect.x + inset.x, rect.Right() - inset.x),
          Between(place.y, rect.y + inset.y, rect.Top() - inset.y), place.z};
}
