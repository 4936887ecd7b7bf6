#pragma once
#include "engine/draw/Visual.h"
#include "engine/ui/Graphic.h"

namespace engine {

class CanvasGroup;
class PointerCaster;
class RectangleMask;

/// Draws all graphics below its object as one entry in the global draw order. If a camera is set, the canvas fills the
/// camera's viewport. Parents are drawn before their children, and the first child is drawn first. A nested canvas
/// belongs to the outer canvas unless it has its own sorting.
class Canvas : public Visual {
 public:
  Ref<Camera> CameraOf() const { return _camera; }
  void SetCamera(Ref<Camera> camera);
  float Distance() const { return _distance; }
  /// True if a nested canvas has its own place in the global draw order. The outermost canvas always has one.
  bool OwnSorting() const { return _ownSorting; }
  void SetOwnSorting(bool own);
  Ref<Canvas> Outermost() const;
  Vector2 Size() const { return Object()->Get<Rectangle>()->Size(); }
  /// Returns the camera of the outermost canvas. Hit tests use this camera.
  Ref<Camera> OutermostCamera() const;

  /// Sets position, scale and size from the camera immediately. This also happens in each frame, before the layout.
  void Fit();
  static void FitAll();

  /// One step of drawing: a graphic, or the start or end of a group or mask. Steps() returns them in draw order, the
  /// topmost graphic last.
  struct Step {
    enum Kind : uint8_t { Draw, EnterGroup, LeaveGroup, EnterMask, LeaveMask };
    Kind kind;
    Component* what;
    const PointerCaster* caster = nullptr;  // PointerCaster of the nearest canvas, or null
  };
  const std::vector<Step>& Steps();
  /// True for the outermost canvas, and for a nested canvas with its own sorting.
  bool HasOwnDrawOrder() const;
  bool IsCanvas() const override { return true; }

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  bool ShouldBeDrawnBy(const Camera& camera) const override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  void AddStepsInTree(SceneObject& object, const PointerCaster* caster);
  void AddGroupsAndMasksOfParents();

  AUTHORED Ref<Camera> _camera;
  AUTHORED float _distance = 10;
  AUTHORED bool _ownSorting = false;
  std::vector<Step> _steps;
  int _stepsTreeState = -1;  // the SceneObject::TreeVersion() for which _steps was built
};

/// Scales its canvas, so that the canvas has about the same size in units on all screens. Match() selects which side
/// always has the reference size: 0 is the width, 1 is the height, and values in between are a compromise.
class CanvasScaler : public Component {
 public:
  Vector2 Reference() const { return _reference; }
  void SetReference(Vector2 size);
  float Match() const { return _match; }
  void SetMatch(float match);
  /// Returns the canvas's size in units for a screen of this size in pixels.
  Vector2 SizeFor(Vector2 pixels) const;

 protected:
  void OnWake() override;

 private:
  AUTHORED Vector2 _reference{1920, 1080};
  AUTHORED float _match = 1;
};

/// Sets the alpha of all graphics on its object and below, and whether the controls there can be used.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  /// Returns the alpha that this group applies to everything below it: 1 if the group is disabled.
  float AlphaIfEnabled() const { return Enabled() ? _alpha : 1; }
  /// If false, the controls below ignore presses, but still block them from reaching what is behind the controls.
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  /// Checks the groups on this object and on all its parents. Ignores disabled groups.
  static bool AreGroupsAboveInteractable(const SceneObject& object);
  /// Returns the product of the alphas of all groups on this object and its parents.
  static float CombinedAlpha(const SceneObject& object);

 private:
  AUTHORED float _alpha = 1;
  AUTHORED bool _interactable = true;
};

/// Clips the graphics below it to its rectangle. Presses outside the rectangle don't hit them.
class RectangleMask : public Component {
 public:
  bool ContainsPoint(Vector3 world) const;
  /// Makes the mask also clip this graphic, which needn't be below the mask.
  void Add(Ref<Graphic> graphic);
  void Remove(Ref<Graphic> graphic);

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
