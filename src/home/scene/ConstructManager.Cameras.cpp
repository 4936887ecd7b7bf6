#include "home/scene/ConstructManager.h"
#include "engine/draw/Display.h"
#include "engine/world/TouchCamera.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/camera/UIDraggableCamera.h"

namespace {

const Plane sHitPlane{{0, 0, -1}, 0};

Ref<Camera> CameraAt(std::string_view path) {
  Ref<SceneObject> object = FindActiveObject(path);
  return object ? object->Get<Camera>() : nullptr;
}

}  // namespace

bool ConstructManager::CheckCameraComponent() {
  if (_touchCamera) return true;
  Ref<SceneObject> rig = FindActiveObject("UIRoot/GameCamera");
  if (rig)
    _touchCamera = rig->Get<TouchCamera>();
  else
    engine::Log::Error("Fail to find camera");
  if (!_touchCamera) {
    engine::Log::Error("Fail to getComponent UICamera");
    return false;
  }
  if (!_draggableCamera) _draggableCamera = rig->Get<UIDraggableCamera>();
  if (!_cameraControl) _cameraControl = rig->Get<CameraControl>();
  return true;
}

Ref<Camera> ConstructManager::GameCamera() {
  return CheckCameraComponent() ? _touchCamera->Object()->Get<Camera>() : nullptr;
}

Ref<CameraControl> ConstructManager::CameraCtrl() {
  CheckCameraComponent();
  return _cameraControl;
}

Ref<Camera> ConstructManager::UICamera() {
  if (!_uiCamera) _uiCamera = CameraAt("Canvas/UICamera");
  return _uiCamera;
}

/// Searches from the parent object: the camera's own object is usually inactive, and FindActiveObject() only finds
/// active ones.
Ref<Camera> ConstructManager::GameCameraRT() {
  if (_gameCameraRT) return _gameCameraRT;
  Ref<Camera> game = CameraAt("UIRoot/GameCamera");
  if (Ref<SceneObject> object = game ? game->Object()->Child("GameCameraRT") : nullptr)
    _gameCameraRT = object->Get<Camera>();
  return _gameCameraRT;
}

bool ConstructManager::IsCameraAvailable() { return CheckCameraComponent() && _touchCamera->Enabled(); }

void ConstructManager::SetCameraAvailable(bool isAvailable) {
  if (!CheckCameraComponent()) return;
  _touchCamera->SetEnabled(isAvailable);
  if (_draggableCamera) _draggableCamera->SetEnabled(isAvailable);
}

void ConstructManager::SetLongPressDelay(float delay) {
  if (CheckCameraComponent()) _touchCamera->HoldDelay = delay;
}

Vector3 ConstructManager::ScreenCenterWorldPosition() { return ScreenToWorld(Display::Area().Centre()); }

Vector3 ConstructManager::ScreenToWorld(Vector3 p) {
  Ref<Camera> camera = GameCamera();
  return camera ? camera->ScreenToWorld(p) : Vector3();
}

Vector3 ConstructManager::WorldToScreen(Vector3 p) {
  Ref<Camera> camera = GameCamera();
  return camera ? camera->WorldToScreen(p) : Vector3();
}

Vector3 ConstructManager::WorldToCanvas(Vector3 p) {
  Ref<Camera> game = GameCamera(), ui = UICamera();
  if (!game || !ui) return {};
  const Vector3 onCanvas = ui->ScreenToWorld(game->WorldToScreen(p));
  return {onCanvas.x, onCanvas.y, 0};
}

Vector3 ConstructManager::WorldPositionToAudioPosition(Vector3 p) {
  Ref<Camera> camera = GameCamera();
  return camera ? Vector3(p.x, p.y, camera->GetTransform()->Position().z) : Vector3();
}

bool ConstructManager::Raycast(Vector3 screenPos, Vector3& hit) {
  hit = {};
  Ref<Camera> camera = GameCamera();
  if (!camera) return false;
  const Ray ray = camera->RayThrough(screenPos);
  const std::optional<float> distance = ray.DistanceTo(sHitPlane);
  if (distance) hit = ray.At(*distance);
  return distance.has_value();
}

bool ConstructManager::IsPointInCamera(Vector3 p) { return CameraCtrl() && _cameraControl->IsInCamera(p); }

bool ConstructManager::IsBoundsInCamera(const Bounds& b) { return CameraCtrl() && _cameraControl->IsInCamera(b); }
