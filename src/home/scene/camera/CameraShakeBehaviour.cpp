#include "home/scene/camera/CameraShakeBehaviour.h"

void CameraShakeBehaviour::shake(float level, float time, float fps) {
  // Store the camera's position only if no shake is running, because a shake moves the camera.
  if (!std::exchange(isshakeCamera, true)) _cameraPos = GetTransform()->Position();
  _shakeLevel = level;
  _shakeTime = time;
  _shakeFps = fps;
}

bool CameraShakeBehaviour::IsCameraShaking() const { return isshakeCamera; }

void CameraShakeBehaviour::OnFrame() {
  if (!isshakeCamera) return;
  _shakeTime -= Clock::Delta();
  if (_shakeTime <= 0) {
    isshakeCamera = false;
    return GetTransform()->SetPosition(_cameraPos);
  }
  _frameTime += Clock::Delta();
  if (_frameTime <= 1 / _shakeFps) return;
  _frameTime = 0;
  GetTransform()->SetPosition(_cameraPos + Vector3{Random::Value(), Random::Value()} * _shakeLevel);
}
