#pragma once

namespace engine {
class Material;
class ParticleSystem;
}  // namespace engine

/// On the root of a weather's template, whose root node is off until the weather has some opacity.
class WeatherBase : public Component {
 public:
  static constexpr float TOLERANCE = 0.0001f;

  PROPERTY float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);
  /// Sideways it turns like a drum; up and down it falls faster and slower.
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
