#pragma once

namespace engine {
class Drawing;
class Graphic;
class ParticleSystem;
class RectangleMask;
}  // namespace engine

class SetRendererSortingOrder : public Component {
 public:
  Ref<Drawing> render;
  int sortingOrder = 0;
  bool UpdateEveryFrame = false;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
};

/// Makes a mask clip a graphic that it doesn't clip automatically.
class ManualAddClippable : public Component {
 public:
  /// Returns the nearest mask above the graphic.
  Ref<RectangleMask> SearchMask() const;

  Ref<RectangleMask> mask;  // null: use SearchMask()
  Ref<Graphic> clippableObj;

 protected:
  void OnWake() override;
  void OnDestroyed() override;
};

/// Stops and clears a particle system when this component is disabled.
class ParticleDestoryer : public Component {
 protected:
  void OnDisabled() override;

 private:
  AUTHORED Ref<ParticleSystem> _system;
};

/// In its first frame, makes all particle systems on this object and below emit one particle, and removes these
/// particles at once. This initialises the systems early, so that their first use doesn't cause a delay.
class ParticleSystemCrashProtector : public Component {
 protected:
  void OnFirstFrame() override;
};
