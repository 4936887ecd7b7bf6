/*
 * Fades a held prop and keeps its link bone on a bone of the person. OnFrame advances the animator
 * by hand and eases the alpha towards its target, and OnLateFrame copies the target's position and
 * rotation. The stage goes from Held through Fading to HandedBack, where OnFrame and DoDestroy do
 * nothing until OnSpawned starts the next use.
 */
#include "home/story/drawables/LinkObject.h"

#include "engine/draw/meshes/ModelDrawing.h"
#include "engine/motion/Animator.h"
#include "home/story/animation/AnimationDataComp.h"
#include "home/story/persons/PersonManager.h"

namespace {

constexpr float FadeRate = 16, GrowRate = 4;  // lerp factors per second

// Each call covers a share of the remaining way. With rate 16 and frames of 0.02 seconds, the
// share is 0.32: an alpha of 1 goes to 0.68, then 0.4624, and snaps to 0 on the twelfth frame. The
// snap lets callers compare with the exact target.
float EaseTowards(float from, float to, float rate) {
  float value = Lerp(from, to, Clock::Delta() * rate);
  return std::abs(to - value) < 0.01f ? to : value;
}

}  // namespace

void LinkObject::OnWake() {
  _drawing = Object()->FindInTree<ModelDrawing>();
  _animator = Object()->FindInTree<Animator>();
  if (_animator) _animator->SetEnabled(false);
  for (int at = 0; at < Object()->ChildCount() && !_linkBone; ++at)
    if (Ref<SceneObject> child = Object()->Child(at); child && child->Name().starts_with("link_"))
      _linkBone = child->GetTransform();
  _shadow = Object()->Child("Shadow");
  if (!_linkBone) return;
  // Saved before OnLateFrame overwrites the bone, so that OnDespawned can put a facility's own
  // model back.
  _restPosition = _linkBone->LocalPosition();
  _restRotation = _linkBone->LocalRotation();
  _restScale = _linkBone->LocalScale();
}

void LinkObject::OnSpawned() {
  _stage = Stage::Held;
  // A caller that lends a facility's own model has to set this flag after OnSpawned, not before.
  IsExternalGameObject = false;
  if (_animator) _animator->SetEnabled(false);
  SetAlpha(0.001f, true);
  // Has to follow SetAlpha, which also sets the target. OnFrame then fades the prop in.
  _targetAlpha = 1;
}

void LinkObject::OnDespawned() {
  _stage = Stage::HandedBack;
  // Without a target, OnLateFrame leaves the bone alone and can't undo the reset below.
  SetLinkTarget(nullptr);
  if (_drawing) _drawing->SetHolder(nullptr);
  if (!IsExternalGameObject) return;
  SetAlpha(1, true);
  if (_animator) _animator->SetEnabled(true);
  if (!_linkBone) return;
  _linkBone->SetLocalPosition(_restPosition);
  _linkBone->SetLocalRotation(_restRotation);
  _linkBone->SetLocalScale(_restScale);
}

void LinkObject::SetLinkTarget(Ref<Transform> target) {
  TransLinkTarget = target;
  if (_shadow) _shadow->SetActive(!target);
}

void LinkObject::SetAlpha(float alpha, bool isImmediate) {
  _targetAlpha = alpha;
  if (isImmediate) FastUpdateAlpha();
}

void LinkObject::FastUpdateAlpha() { ApplyAlpha(_targetAlpha); }

std::vector<Asset<Material>> LinkObject::mats() const {
  Asset<Material> material = _drawing ? _drawing->EnsureOwnMaterial() : nullptr;
  return material ? std::vector{material} : std::vector<Asset<Material>>();
}

void LinkObject::ApplyAlpha(float alpha) {
  static const ParamKey Key = Params::Of("_Alpha");
  // Stored even if there is no material, so that a prop without a drawing still reaches 0 and is
  // returned.
  _alpha = alpha;
  if (Asset<Material> material = _drawing ? _drawing->EnsureOwnMaterial() : nullptr) material->SetFloat(Key, alpha);
}

void LinkObject::PlayAnimation(const std::string& name) { Play(name, false); }
void LinkObject::PlayReverseAnimation(const std::string& name) { Play(name, true); }

void LinkObject::Play(const std::string& name, bool isReverse) {
  if (!_animator) return;
  if (!AnimationDataCompExtension::GetAnimationData(_animator, name)) {
    _animator->PlayState("idle");
    return;
  }
  // A reversed animation starts at 1 instead of 0, and OnFrame then advances it by negative time.
  _animator->PlayState(name, isReverse ? 1 : 0);
  _animationScale = isReverse ? -1 : 1;
}

void LinkObject::DoDestroy(bool isImmediate) {
  if (_stage == Stage::HandedBack) return;
  _stage = Stage::Fading;
  SetAlpha(0, isImmediate);
  if (_alpha == 0) ReturnToPool();
}

void LinkObject::ReturnToPool() {
  // Set before the call, so that a DoDestroy during it returns at once.
  _stage = Stage::HandedBack;
  PersonManager::Instance()->DespawnLinkObject(this);
}

void LinkObject::OnFrame() {
  if (_stage == Stage::HandedBack) return;
  if (_animator) _animator->Advance(Clock::Delta() * _animationScale);
  if (_alpha != _targetAlpha) ApplyAlpha(EaseTowards(_alpha, _targetAlpha, FadeRate));
  // The stage is checked too, because SetAlpha(0) may hide a prop that is still held.
  if (_stage == Stage::Fading && _alpha == 0) ReturnToPool();
}

void LinkObject::OnLateFrame() {
  if (!TransLinkTarget || !_linkBone) return;
  _scale = EaseTowards(_scale, 1, GrowRate);
  _linkBone->SetPosition(TransLinkTarget->Position());
  _linkBone->SetRotation(TransLinkTarget->Rotation());
  _linkBone->SetLocalScale({_scale, _scale, _scale});
  // Update the holder's drawing every frame, because the person may change their skin.
  Ref<SceneObject> figure = TransLinkTarget->Object()->Parent();
  if (_drawing && figure) _drawing->SetHolder(figure->FindInTree<ModelDrawing>());
}
