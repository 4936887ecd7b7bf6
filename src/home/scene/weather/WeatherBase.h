#pragma once

namespace engine {
class Material;
class ParticleSystem;
}  // namespace engine

/// The component on the root object of a weather prefab. `_rootNodeTransform`, an object below it, is only active while
/// the alpha is above 0.
class WeatherBase : public Component {
 public:
  static constexpr float TOLERANCE = 0.0001f;

  PROPERTY float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);
  /// Adapts the weather to a movement of the camera. A horizontal movement turns the weather around the vertical axis.
  /// A vertical one changes the speed of the particles.
  void MoveOffset(Vector2 camOffset, float timeDelta, float camZoom);
  void Zoom(float camZoom);

 protected:
  void OnWake() override;

 private:
  AUTHORED Ref<Transform> _rootNodeTransform;
  AUTHORED Asset<Material> _weatherMaterial;
  float _alpha = 0;
  std::vector<Ref<ParticleSystem>> _particleSystems;
};
