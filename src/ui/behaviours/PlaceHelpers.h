#pragma once

/// Rotates its object around the world's y axis.
class Rotate : public Component {
 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  static constexpr float DegreesPerSecond = 100;
  Vector3 angle;
};

/// Copies the parent's local scale every frame.
class ScaleWithParent : public Component {
 protected:
  void OnFrame() override;
};

/// Stores a size that scripts can read.
class DeltaSizeShower : public Component {
 public:
  Vector2 sizeDelta;
};
