#pragma once
#include "engine/draw/Visual.h"
#include "engine/ui/Graphic.h"

namespace engine {

class CanvasGroup;
class PointerCaster;
class RectangleMask;

/// A sheet of graphics, one entry in the order of all drawing. With a camera it fills that camera's viewport. Inside it
/// a parent comes before its children, the first child lowest. A canvas below another one is part of it unless it sorts
/// by itself.
class Canvas : public Visual {
 public:
  Ref<Camera> CameraOf() const { return _camera; }
  void SetCamera(Ref<Camera> camera);
  float Distance() const { return _distance; }
  /// Meant for nested ones; the outermost always has an order of its own.
  bool OwnSorting() const { return _ownSorting; }
  void SetOwnSorting(bool own);
  Ref<Canvas> Outermost() const;
  Vector2 Size() const { return Object()->Get<Rectangle>()->Size(); }
  /// The camera of the outermost canvas: presses are seen through it.
  Ref<Camera> Viewer() const;

  /// Takes place, scale and size from the camera now. The frame does it before the layout.
  void Fit();
  static void FitAll();

  /// What is drawn, in order, with the groups and masks around it. Topmost last.
  struct Step {
    enum Kind : uint8_t { Draw, EnterGroup, LeaveGroup, EnterMask, LeaveMask };
    Kind kind;
    Component* what;
    const PointerCaster* caster = nullptr;  // of the nearest canvas, if it has one
  };
  const std::vector<Step>& Steps();
  bool StandsAlone() const;
  bool IsCanvas() const override { return true; }

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  bool SeenBy(const Camera& camera) const override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  void Gather(SceneObject& object, const PointerCaster* caster);
  void EnterAbove();

  AUTHORED Ref<Camera> _camera;
  AUTHORED float _distance = 10;
  AUTHORED bool _ownSorting = false;
  std::vector<Step> _steps;
  int _gathered = -1;  // the state of the tree that the steps belong to
};

/// What a canvas counts as its screen: 0 fits the width of the reference size, 1 its height.
class CanvasScaler : public Component {
 public:
  Vector2 Reference() const { return _reference; }
  void SetReference(Vector2 size);
  float Match() const { return _match; }
  void SetMatch(float match);
  /// The canvas's size for a screen of so many pixels.
  Vector2 SizeFor(Vector2 pixels) const;

 protected:
  void OnWake() override;

 private:
  AUTHORED Vector2 _reference{1920, 1080};
  AUTHORED float _match = 1;
};

/// Fades and switches all graphics and controls below it.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  /// What it leaves of those below it: all when it is off.
  float Share() const { return Enabled() ? _alpha : 1; }
  /// Controls that are not interactable ignore input but still swallow presses.
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  static bool AllInteractable(const SceneObject& object);
  /// What all groups above leave of something, and its own.
  static float ShareOf(const SceneObject& object);

 private:
  AUTHORED float _alpha = 1;
  AUTHORED bool _interactable = true;
};

/// Cuts graphics below it, and their hits, to its rectangle.
class RectangleMask : public Component {
 public:
  bool Covers(Vector3 world) const;
  /// Cuts one that stands elsewhere in the tree, too.
  void Add(Ref<Graphic> graphic);
  void Remove(Ref<Graphic> graphic);

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
