#pragma once

namespace engine {
class Animator;
class Material;
class ModelDrawing;
}  // namespace engine

/// A prop that a person holds. Its child object "link_…" follows a bone of the person. The prop fades in and out, and
/// returns itself to PersonManager when it has faded out.
class LinkObject : public Component {
 public:
  void SetLinkTarget(Ref<Transform> target);
  void SetAlpha(float alpha, bool isImmediate);
  void FastUpdateAlpha();
  /// Plays "idle" if the prop doesn't have this animation.
  void PlayAnimation(const std::string& name);
  void PlayReverseAnimation(const std::string& name);
  /// Fades the prop out and returns it to PersonManager.
  void DoDestroy(bool isImmediate);

  void OnSpawned();
  /// Releases the prop. If the prop is a facility's own model, also restores its alpha and the transform of its link
  /// bone.
  void OnDespawned();

  /// Returns the prop's own copy of the material, so that only this prop fades.
  PROPERTY std::vector<Asset<Material>> mats() const;

  Ref<Transform> TransLinkTarget;
  bool IsExternalGameObject = false;  // a facility's own model, not from the pool

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  enum class Stage { Held, Fading, HandedBack };
  void Play(const std::string& name, bool isReverse);
  void ApplyAlpha(float alpha);
  void ReturnToPool();

  Ref<Transform> _linkBone;
  Ref<SceneObject> _shadow;  // on the floor, while nobody holds the prop
  Ref<Animator> _animator;
  Ref<ModelDrawing> _drawing;
  Stage _stage = Stage::Held;
  float _alpha = 1;
  float _targetAlpha = 1;
  float _scale = 0;
  float _animationScale = 1;
  // Local transform of the link bone before the prop was held.
  Vector3 _restPosition;
  Quaternion _restRotation;
  Vector3 _restScale;
};
