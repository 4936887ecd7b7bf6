#pragma once
#include "engine/core/Maths.h"
#include "engine/core/objects/Component.h"
#include "engine/draw/Layers.h"
#include "engine/draw/materials/Shader.h"
#include "engine/draw/pictures/RenderTarget.h"

namespace engine {

/// Prefabs contain these names or their numbers: don't rename or reorder them.
enum class Clearing : uint8_t { Colour, DepthOnly, Nothing };

/// An orthographic camera that looks along its forward axis (+z).
class Camera : public Component {
 public:
  /// Half the height of the visible area, in world units.
  float HalfHeight() const { return _halfHeight; }
  void SetHalfHeight(float size) { _halfHeight = size; }
  /// The part of the screen that the camera fills: 0 to 1 in both directions.
  void SetViewport(const Rect& share) { _viewport = share; }
  Clearing ClearMode() const { return _clearMode; }
  void SetClearMode(Clearing mode) { _clearMode = mode; }
  Colour Background() const { return _background; }
  void SetBackground(const Colour& colour) { _background = colour; }
  int Order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  LayerMask Mask() const { return _mask; }
  void SetMask(LayerMask mask) { _mask = mask; }
  /// The texture that the camera draws into, or null for the screen. A texture is always filled completely: the
  /// viewport only applies to the screen.
  const Asset<RenderTarget>& Target() const { return _target; }
  void SetTarget(Asset<RenderTarget> target) { _target = std::move(target); }

  int PixelWidth() const { return Round(PixelArea().width); }
  int PixelHeight() const { return Round(PixelArea().height); }
  /// Returns the area that the camera draws to, in pixels of its render target or of the screen.
  Rect PixelArea() const;
  float Aspect() const;

  /// Screen points are in pixels, and viewport points go from 0 to 1. Their z is the distance from the camera in world
  /// units.
  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 ViewportToWorld(Vector3 share) const;
  Vector3 ViewportToScreen(Vector3 share) const;
  Ray RayThrough(Vector2 screen) const;
  /// Returns the matrix from world space to normalised device coordinates, where x and y go from -1 to 1.
  Matrix ViewProjection() const;

  /// Draws everything with this shader instead of the materials' own. Null turns this off.
  void SetReplacementShader(Asset<Shader> shader) { _onlyShader = std::move(shader); }
  const Shader* ReplacementShader() const { return _onlyShader.Get(); }

  /// Returns the active camera that is marked as the main camera, or null.
  static Ref<Camera> Main();
  /// Returns all active cameras in the order in which they draw. Cameras with a render target come first.
  static const std::vector<Camera*>& All();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Vector2 HalfSize() const { return {_halfHeight * Aspect(), _halfHeight}; }

  AUTHORED float _halfHeight = 5;
  AUTHORED Rect _viewport{0, 0, 1, 1};
  AUTHORED Clearing _clearMode = Clearing::Colour;
  AUTHORED Colour _background{0, 0, 0, 1};
  AUTHORED int _order = 0;
  AUTHORED LayerMask _mask = Layers::All;
  AUTHORED bool _main = false;
  AUTHORED Asset<RenderTarget> _target;
  Asset<Shader> _onlyShader;
};

}  // namespace engine
