#pragma once

class DroneController;
namespace engine {
class Image;
class ScrollView;
}  // namespace engine

/// Sets up what content names, in its first frame: an image in its own size, a scrolled view, a drone that has arrived.
class MethodHolder : public Component {
 public:
  Ref<Image> image;
  Ref<ScrollView> rect;
  Ref<DroneController> controller;

 protected:
  void OnFirstFrame() override;
};
