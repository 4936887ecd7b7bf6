#include "engine/draw/Camera.h"

#include "engine/core/objects/Transform.h"
#include "engine/draw/Display.h"

namespace engine {
namespace {
std::vector<Camera*>& ActiveCameras() {
  static std::vector<Camera*> list;
  return list;
}
}  // namespace

const std::vector<Camera*>& Camera::All() {
  std::ranges::sort(ActiveCameras(), {},
                    [](const Camera* camera) { return std::tuple(!camera->Target(), camera->Order(), camera->Id()); });
  return ActiveCameras();
}
void Camera::OnEnabled() { ActiveCameras().push_back(this); }
void Camera::OnDisabled() { std::erase(ActiveCameras(), this); }

Ref<Camera> Camera::Main() {
  // Skip destroyed cameras: they stay in the list until the next frame.
  for (Camera* camera : ActiveCameras())
    if (camera->_main && !camera->IsDestroyed()) return camera;
  return nullptr;
}

Rect Camera::PixelArea() const {
  if (_target) return {0, 0, static_cast<float>(_target->Width()), static_cast<float>(_target->Height())};
  float width = static_cast<float>(Display::Width()), height = static_cast<float>(Display::Height());
  return {_viewport.x * width, _viewport.y * height, _viewport.width * width, _viewport.height * height};
}

float Camera::Aspect() const {
  Rect area = PixelArea();
  return area.height > 0 ? area.width / area.height : 1;
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  Rect area = PixelArea();
  return ViewportToWorld({(point.x - area.x) / area.width, (point.y - area.y) / area.height, point.z});
}

Vector3 Camera::ViewportToWorld(Vector3 share) const {
  Vector2 half = HalfSize();
  Vector3 before((share.x * 2 - 1) * half.x, (share.y * 2 - 1) * half.y, share.z);
  return GetTransform()->Position() + GetTransform()->Rotation() * before;
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  Vector3 before = GetTransform()->Rotation().Inverse() * (point - GetTransform()->Position());
  Vector2 half = HalfSize();
  return ViewportToScreen({(before.x / half.x + 1) / 2, (before.y / half.y + 1) / 2, before.z});
}

Vector3 Camera::ViewportToScreen(Vector3 share) const {
  Rect area = PixelArea();
  return {area.x + share.x * area.width, area.y + share.y * area.height, share.z};
}

Ray Camera::RayThrough(Vector2 screen) const { return {ScreenToWorld(screen), GetTransform()->Forward()}; }

Matrix Camera::ViewProjection() const {
  Vector2 half = HalfSize();
  // The depth is always 0, so there are no near and far clipping planes. The drawing order decides what is in front.
  Matrix flat;
  flat.m[0] = 1 / half.x;
  flat.m[5] = 1 / half.y;
  flat.m[10] = 0;
  return flat * Matrix::Of(GetTransform()->Position(), GetTransform()->Rotation(), {1, 1, 1}).Inverse();
}

}  // namespace engine
