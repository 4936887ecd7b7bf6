#pragma once

/// Moves the camera during the map's opening and during stories. It follows the car, or in a story the target of the
/// story's camera clips, and takes the zoom of that camera. Afterwards the player can drag and zoom again.
class HawaiiTripCameraGuide : public Component {
 public:
  float smoothTime = 0.45f;

 protected:
  void OnLateFrame() override;

 private:
  bool _controlsCamera = false;
  float _zoomSpeed = 0;
};
