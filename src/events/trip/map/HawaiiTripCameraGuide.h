#pragma once

/// Shows the player what the map plays: the car, or in a story what its camera clips point at. Then the view is his
/// again.
class HawaiiTripCameraGuide : public Component {
 public:
  float smoothTime = 0.45f;

 protected:
  void OnLateFrame() override;

 private:
  bool _leads = false;
};
