#pragma once

namespace engine {
class Image;
class Rectangle;
}  // namespace engine

/// Copies the position and size of another rectangle every frame.
class RectTransformFollower : public Component {
 public:
  Ref<Rectangle> Target;

 protected:
  void OnFrame() override;
};

/// Makes a background picture cover the whole screen without distortion.
class BackGroundSizeAdjust : public Component {
 public:
  static constexpr float ScreenStandard = 16.f / 9;

  void Resize();

  Ref<Image> BackGround;  // null: the image on this object

 protected:
  void OnFirstFrame() override;
};

/// Shrinks the particle systems of its object and the object's children if the screen is narrower than 16:9.
class UIParticleScale : public Component {
 public:
  static constexpr float DESIGN_WIDTH = 1920;
  static constexpr float DESIGN_HEIGHT = 1080;
  static constexpr float DESIGN_SCALE = DESIGN_WIDTH / DESIGN_HEIGHT;

 protected:
  void OnFirstFrame() override;
};
