#include <numbers>

#include "config/sheets/home/AnimationKeyFrameSheet.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObject.h"
#include "home/scene/regions/Region.h"
#include "home/story/animation/PersonAnimationHelper.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/persons/Person.h"
#include "services/audio/WwiseAudioManager.h"

namespace Tessel::Construct {
namespace {

constexpr float MinAnimatedTurn = 10;     // smallest turn that has an animation, in degrees
constexpr float MinFootstepSpeed = 0.2f;  // minimum speed for the sound of steps

}  // namespace

void Person::PlayAnimation(const std::string& animName) { _animHelper->PlayAnimation(animName); }
void Person::PlayAnimation(const std::vector<std::string>& animationList) { _animHelper->PlayAnimation(animationList); }
void Person::PlayReverseAnimation(const std::string& name) { _animHelper->PlayReverseAnimation(name); }
bool Person::IsAnimationPlaying(const std::string& animName) const { return _animHelper->IsAnimationPlaying(animName); }
bool Person::IsAnimationSwitching() const { return _animHelper->IsSwitching; }
std::string Person::CurrentAnimation() const { return _animHelper->CurrentAnimation(); }

bool Person::WillAnimationEnd(const std::string& animName) const {
  const auto data = GetAnimationData(_animHelper->GetReplaceAnimName(animName));
  return _animHelper->IsPlayingOrQueued(animName) && !(data && data->IsLoop);
}

void Person::ReplaceAnimation(const std::string& originAnim, const std::string& replaceAnim) {
  _animHelper->ReplaceAnimation(originAnim, replaceAnim);
}

void Person::ResetAnim() {
  if (!IsAnimationSwitching()) PlayAnimation(PersonAnimationHelper::IDLE_ANIM);
}

std::optional<AnimationData> Person::GetAnimationData(const std::string& name) const {
  return drawableObject ? drawableObject->GetAnimationData(name) : std::nullopt;
}

void Person::ChangeSkin(const std::string& drawableId) {
  if (drawableObject) drawableObject->ChangeSkin(drawableId);
}

void Person::UpdateAnimator(float deltaTime) {
  if (drawableObject) drawableObject->UpdateFrame(deltaTime);
}

// ---- End callbacks and key frames.

void Person::SetAnimationEndCallBack(const std::string& animationName,
                                     Callback<void(const std::string&)> OnAnimationComplete) {
  if (OnAnimationComplete)
    _animationCompleteDict.Set(_animHelper->GetReplaceAnimName(animationName), std::move(OnAnimationComplete));
}

void Person::RemoveAnimationEndCallBack(const std::string& animationName) {
  _animationCompleteDict.Remove(_animHelper->GetReplaceAnimName(animationName));
}

void Person::TriggerAnimatonEndCallBack() {
  const std::string name = CurrentAnimation();
  const Callback<void(const std::string&)> onEnd = _animationCompleteDict.Get(name);
  if (!_animationCompleteDict.Remove(name)) return;  // remove first: the callback may call this function again
  onEnd(name);
  _animationCompleteDict.Remove(name);
}

void Person::AddKeyFrameEvent(const std::string& keyFrame,
                              Callback<void(Shared<const AnimationKeyFrameData>)> onTrigger) {
  if (onTrigger) _keyFrameEventDict[keyFrame].push_back(std::move(onTrigger));
}

void Person::OnAnimationKeyTrigger(Shared<const AnimationKeyFrameData> data) {
  const std::string& key = data->KeyName;
  if (key == "HideLinkObj")
    HideLinkObject();
  else if (!data->ParamArray.empty())
    HandleKeyFrame(key, data->ParamArray.front());

  const auto handlers = _keyFrameEventDict.Get(key);
  _keyFrameEventDict.Remove(key);
  for (const auto& handler : handlers) handler(data);
}

void Person::HandleKeyFrame(const std::string& keyName, const std::string& parameter) {
  if (keyName == "ShowLinkObj")
    return drawableObject->AnimationScale() > 0 ? ShowLinkObject(parameter) : HideLinkObject(parameter);
  if (!IsVisible()) return;

  if (keyName == "PlayStepAudio" && MoveSpeed() > MinFootstepSpeed) {
    const Ref<Region> region = _currentStandRegion.item;
    WwiseAudioManager::Instance()->SendAudioEvent(parameter, "Surface", region ? region->AudioSwitchName : "Wood",
                                                  SoundSourceGo);
  } else if (keyName == "PlayAudio") {
    WwiseAudioManager::Instance()->SendAudioEvent(parameter, GetTransform()->Position());
  } else if (keyName == "PlayFx") {
    const Ref<Transform> foot = drawableObject->GetTransformFoot();
    const Ref<FxObject> fx = FxManager::Instance()->ShowFx(parameter, foot->Position());
    if (!fx) return;
    fx->GetTransform()->SetRotation(foot->Rotation());
    fx->TransPositionFollower = fx->TransAngleFollower = foot;
  }
}

// ---- Facing.

void Person::LookAt(Vector3 pos, bool isImmediate, bool isUseAnimation) {
  if (!drawableObject) return;
  if (isImmediate) return drawableObject->LookAtFast(pos);
  drawableObject->LookAt(pos);
  if (isUseAnimation) CheckLootAtAnimation("");
}

void Person::LookAt(Ref<ILookAtTarget> target, bool isImmediate) {
  if (drawableObject) drawableObject->LookAtTarget(target, isImmediate);
  if (!isImmediate) CheckLootAtAnimation("");
}

void Person::HeadLookAt(Ref<ILookAtTarget> lookAtTarget, bool isImmediate) {
  if (drawableObject) drawableObject->HeadLookAt(lookAtTarget, isImmediate);
}

void Person::HeadLookAt(Vector3 pos, bool isImmediate) {
  if (drawableObject) drawableObject->SetHeadDegreeTarget(pos, isImmediate);
}

void Person::SetHeadDegree(float degree, bool isImmediate) {
  if (drawableObject) drawableObject->SetHeadDegreeTarget(degree, isImmediate);
}

void Person::SetBodyDegree(float degree, bool isImmediate, bool isUseAnimation, const std::string& extraAnimSuffix) {
  if (drawableObject) drawableObject->SetBodyDegreeTarget(degree, isImmediate);
  if (!isImmediate && isUseAnimation) CheckLootAtAnimation(extraAnimSuffix);
}

void Person::CheckLootAtAnimation(const std::string& extraAnimSuffix) {
  // 2D skeletons have no turn animations.
  if (!drawableObject || drawableObject->DrawableDrawType != DrawableObject::DrawType::Model) return;
  const float turn = DeltaAngle(drawableObject->CurrentBodyDegree(), drawableObject->TargetBodyDegree());
  engine::Log::Info("CheckLootAtAnimation degreeDiff = {}", turn);
  if (std::abs(turn) < MinAnimatedTurn) return;
  drawableObject->IsUseAnimationFace = true;
  drawableObject->IsUseAnimationFaceOver = false;
  drawableObject->SetAnimatorParamFloat("Blend", std::abs(turn) / 180);
  PlayAnimation((turn < 0 ? "zuozhuan_blend" : "youzhuan_blend") + extraAnimSuffix);
}

void Person::StopLook(bool isImmediate) {
  if (!drawableObject) return;
  drawableObject->HeadLookAt(nullptr, isImmediate);
  drawableObject->LookAtTarget(nullptr, isImmediate);
}

Vector3 Person::GetForwardDirection() const {
  if (!drawableObject) return {1, 0, 0};
  if (drawableObject->DrawableDrawType == DrawableObject::DrawType::Model)
    return drawableObject->GetTransformFoot()->Forward();
  const float angle = drawableObject->CurrentBodyDegree() * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), -std::sin(angle) * DrawableObject::CAMERA_SIN,
          -std::sin(angle) * DrawableObject::CAMERA_COS};
}

Ref<Transform> Person::GetNeckTransform() const {
  Ref<SceneObject> neck = drawableObject ? drawableObject->GetTransformFoot()->Object()->Child(NeckBoneName) : nullptr;
  return neck ? neck->GetTransform() : nullptr;
}

Vector3 Person::GetLookAtWorldPos() const { return GetTransform()->Position(); }

}  // namespace Tessel::Construct
