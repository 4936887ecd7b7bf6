#pragma once

/// Moves the camera during the map's opening and during stories. It follows the car, or in a story the target of the
/// story's camera clips. Afterwards the player can drag the view again.
class HawaiiTripCameraGuide : public Component {
 public:
  float smoothTime = 0.45f;

 protected:
  void OnLateFrame() override;

 private:
  bool _controlsCamera = false;
};
