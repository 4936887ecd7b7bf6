#pragma once

/// Shakes the camera on this object. Afterwards the camera returns to its position.
class CameraShakeBehaviour : public Component {
 public:
  /// `level` is the largest distance in units, `time` the duration in seconds, and `fps` the number of moves per
  /// second.
  void shake(float level, float time, float fps);
  bool IsCameraShaking() const;

 protected:
  void OnFrame() override;

 private:
  bool isshakeCamera = false;
  float _shakeFps = 0, _shakeLevel = 0, _shakeTime = 0, _frameTime = 0;
  Vector3 _cameraPos;
};
