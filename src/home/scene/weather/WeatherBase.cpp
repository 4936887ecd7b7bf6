#include "home/scene/weather/WeatherBase.h"

#include "engine/draw/Drawing.h"
#include "engine/draw/particles/ParticleSystem.h"

void WeatherBase::OnWake() {
  Ref<SceneObject> root = _rootNodeTransform->Object();
  _particleSystems = root->FindAllInTree<ParticleSystem>(In::WholeTree);
  if (!_weatherMaterial) return;
  // Give each instance its own material, because two instances of the same weather can cross-fade.
  Asset<Material> shared = std::exchange(_weatherMaterial, _weatherMaterial->Copy());
  for (Ref<Drawing> drawing : root->FindAllInTree<Drawing>(In::WholeTree))
    if (drawing->SharedMaterial() == shared) drawing->SetSharedMaterial(_weatherMaterial);
}

void WeatherBase::SetAlpha(float alpha) {
  static const ParamKey TintColor = Params::Of("_TintColor");
  alpha = std::clamp(alpha, 0.0f, 1.0f);
  if (bool shows = alpha >= TOLERANCE; shows != (_alpha >= TOLERANCE)) _rootNodeTransform->Object()->SetActive(shows);
  _alpha = alpha;
  if (_weatherMaterial) _weatherMaterial->SetColour(TintColor, {1, 1, 1, alpha});
}

void WeatherBase::MoveOffset(Vector2 camOffset, float timeDelta, float camZoom) {
  _rootNodeTransform->SetRotation(Quaternion::FromAngles({0, camOffset.x, 0}) * _rootNodeTransform->Rotation());
  for (Ref<ParticleSystem> system : _particleSystems)
    if (system && timeDelta > 0) system->main.timeScale = camOffset.y / timeDelta + 1;
  Zoom(camZoom);
}

void WeatherBase::Zoom(float camZoom) { _rootNodeTransform->SetLocalScale({camZoom, camZoom, camZoom}); }
