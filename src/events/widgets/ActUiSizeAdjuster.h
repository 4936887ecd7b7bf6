#pragma once

namespace engine {
class Rectangle;
}

/// Sets the size of ToRect to that of FromRect plus Offset, every frame.
class ActUiSizeAdjuster : public Component {
 public:
  /// Sets the size now, and then disables this component.
  void AdjustOnce();

  Ref<Rectangle> FromRect;
  Ref<Rectangle> ToRect;
  Vector2 Offset;
  bool EnableWidth = false;
  bool EnableHeight = false;

 protected:
  void OnFrame() override;

 private:
  void Adjust();
};
