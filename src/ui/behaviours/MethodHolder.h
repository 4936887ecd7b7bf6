#pragma once

class DroneController;
namespace engine {
class Image;
class ScrollView;
}  // namespace engine

/// Runs one-time steps for the given objects in the first frame: sets an image to its native size, scrolls a view a
/// little, and ends the flight of a drone.
class MethodHolder : public Component {
 public:
  Ref<Image> image;
  Ref<ScrollView> rect;
  Ref<DroneController> controller;

 protected:
  void OnFirstFrame() override;
};
