#pragma once

/// Spins its object about the world's y axis.
class Rotate : public Component {
 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  static constexpr float DegreesPerSecond = 100;
  Vector3 angle;
};

/// Takes its parent's local scale for its own, every frame.
class ScaleWithParent : public Component {
 protected:
  void OnFrame() override;
};

/// A size for scripts to read.
class DeltaSizeShower : public Component {
 public:
  Vector2 sizeDelta;
};
