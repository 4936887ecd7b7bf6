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

/// Has a mask cut a graphic that it would not reach by itself.
class ManualAddClippable : public Component {
 public:
  /// The nearest one above the graphic.
  Ref<RectangleMask> SearchMask() const;

  Ref<RectangleMask> mask;  // searched when none is named
  Ref<Graphic> clippableObj;

 protected:
  void OnWake() override;
  void OnDestroyed() override;
};

/// Ends and clears a particle system when it is switched off itself.
class ParticleDestoryer : public Component {
 protected:
  void OnDisabled() override;

 private:
  AUTHORED Ref<ParticleSystem> _system;
};

/// Has each particle system below it make and drop one particle, so that none begins cold in the middle of play.
class ParticleSystemCrashProtector : public Component {
 protected:
  void OnFirstFrame() override;
};
