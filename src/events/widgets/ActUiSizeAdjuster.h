#pragma once

namespace engine {
class Rectangle;
}

/// Makes one rectangle as large as another, and a little more.
class ActUiSizeAdjuster : public Component {
 public:
  /// Now, and never again until it is switched on.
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
