#pragma once

/// Shakes the camera on its object, and puts it back.
class CameraShakeBehaviour : public Component {
 public:
  /// By up to level units, for so many seconds, fps times a second.
  void shake(float level, float time, float fps);
  bool IsCameraShaking() const;

 protected:
  void OnFrame() override;

 private:
  bool isshakeCamera = false;
  float _shakeFps = 0, _shakeLevel = 0, _shakeTime = 0, _frameTime = 0;
  Vector3 _cameraPos;
};
