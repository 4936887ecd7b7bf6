#pragma once
#include "engine/core/Maths.h"
#include "engine/core/objects/Component.h"
#include "engine/draw/Layers.h"
#include "engine/draw/materials/Shader.h"
#include "engine/draw/pictures/RenderTarget.h"

namespace engine {

enum class Clearing : uint8_t { Colour, DepthOnly, Nothing };  // stored in templates

/// Shows the part of the world before it, without perspective, looking along +z.
class Camera : public Component {
 public:
  /// Half the height it sees, in world units.
  float HalfHeight() const { return _halfHeight; }
  void SetHalfHeight(float size) { _halfHeight = size; }
  /// Share of the screen, 0 to 1.
  void SetViewport(const Rect& share) { _viewport = share; }
  Clearing ClearMode() const { return _clearMode; }
  void SetClearMode(Clearing mode) { _clearMode = mode; }
  Colour Background() const { return _background; }
  void SetBackground(const Colour& colour) { _background = colour; }
  int Order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  LayerMask Mask() const { return _mask; }
  void SetMask(LayerMask mask) { _mask = mask; }
  /// None: the screen. It fills a target whole, whatever its viewport.
  const Asset<RenderTarget>& Target() const { return _target; }
  void SetTarget(Asset<RenderTarget> target) { _target = std::move(target); }

  int PixelWidth() const { return Round(PixelArea().width); }
  int PixelHeight() const { return Round(PixelArea().height); }
  /// Where it draws, in pixels of its target or the screen.
  Rect PixelArea() const;
  float Aspect() const;

  /// The third value of screen and viewport points is the distance from the camera.
  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 ViewportToWorld(Vector3 share) const;
  Vector3 ViewportToScreen(Vector3 share) const;
  Ray RayThrough(Vector2 screen) const;
  /// From the world to the picture, where x and y go from -1 to 1.
  Matrix View() const;

  /// Every drawing with this shader and its own values; none ends it.
  void DrawAllWith(Asset<Shader> shader) { _onlyShader = std::move(shader); }
  const Shader* OnlyShader() const { return _onlyShader.Get(); }

  /// The live camera marked as main, or none.
  static Ref<Camera> Main();
  /// All that are on and active, in the order in which they draw: those with a target first.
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
