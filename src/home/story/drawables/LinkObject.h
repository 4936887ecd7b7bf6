#pragma once

namespace engine {
class Animator;
class Material;
class ModelDrawing;
}  // namespace engine

/// A prop in a person's hands. Its child "link_…" follows a bone; it fades in and out, and hands itself back to the
/// person manager once it is gone.
class LinkObject : public Component {
 public:
  void SetLinkTarget(Ref<Transform> target);
  void SetAlpha(float alpha, bool isImmediate);
  void FastUpdateAlpha();
  /// What it does not know plays as "idle".
  void PlayAnimation(const std::string& name);
  void PlayReverseAnimation(const std::string& name);
  void DoDestroy(bool isImmediate);

  void OnSpawned();
  /// An outside object is as it was before it was held.
  void OnDespawned();

  /// Of its own, so that it fades alone.
  PROPERTY std::vector<Asset<Material>> mats() const;

  Ref<Transform> TransLinkTarget;
  bool IsExternalGameObject = false;  // a facility's own model, not one of the pool

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  enum class Stage { Held, Fading, HandedBack };
  void Play(const std::string& name, bool isReverse);
  void ShowAlpha(float alpha);
  void HandBack();

  Ref<Transform> _linkBone;
  Ref<Animator> _animator;
  Ref<ModelDrawing> _drawing;
  Stage _stage = Stage::Held;
  float _alpha = 1;
  float _targetAlpha = 1;
  float _scale = 0;
  float _animationScale = 1;
  // The link bone at rest.
  Vector3 _restPosition;
  Quaternion _restRotation;
  Vector3 _restScale;
};
