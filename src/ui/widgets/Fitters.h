#pragma once

namespace engine {
class Image;
class Rectangle;
}  // namespace engine

/// Takes another rectangle's place and size, every frame.
class RectTransformFollower : public Component {
 public:
  Ref<Rectangle> Target;

 protected:
  void OnFrame() override;
};

/// Lets a picture that is stretched over the screen cover it without distortion.
class BackGroundSizeAdjust : public Component {
 public:
  static constexpr float ScreenStandard = 16.f / 9;

  void Resize();

  Ref<Image> BackGround;  // none: that of its object

 protected:
  void OnFirstFrame() override;
};

/// Shrinks the particle systems on and below its object on screens that are narrower than those they were made for.
class UIParticleScale : public Component {
 public:
  static constexpr float DESIGN_WIDTH = 1920;
  static constexpr float DESIGN_HEIGHT = 1080;
  static constexpr float DESIGN_SCALE = DESIGN_WIDTH / DESIGN_HEIGHT;

 protected:
  void OnFirstFrame() override;
};
