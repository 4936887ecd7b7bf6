#include "ui/behaviours/ButtonAnimation.h"

#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Control.h"
#include "home/scene/CurveManager.h"
#include "ui/RaycastEx.h"

void ButtonAnimation::OnWake() {
  if (!MyButton) MyButton = Object()->Get<Button>();
  if (MyButton) MyButton->SetPressedScale(1);
}

void ButtonAnimation::OnFirstFrame() {
  if (Ref<Animator> animator = Object()->Get<Animator>()) animator->SetEnabled(false);
  if (!rayCastObjs.empty()) return;
  for (const Ref<RaycastEx>& area : Object()->FindAllInTree<RaycastEx>())
    if (area->Object() != Object()) rayCastObjs.push_back(Rectangle::GetOrAddOn(*area));
}

/// Resets the scale, because a disabled component doesn't receive the release of the press.
void ButtonAnimation::OnDisabled() {
  if (!Object() || _scaleShare == 1) return;
  _scaleTween.Stop();
  SetRelativeScale(1);
}

PointerKinds ButtonAnimation::HandledKinds() const {
  return Kinds(PointerKind::Down, PointerKind::Up, PointerKind::Click);
}

void ButtonAnimation::OnPointer(PointerKind kind, PointerEvent& event) {
  if (kind == PointerKind::Down) OnPointerDown();
  if (kind == PointerKind::Up) OnPointerUp();
  if (kind == PointerKind::Click) OnPointerClick(event);
}

void ButtonAnimation::OnPointerDown() {
  if (ifPlayAnimation && MyButton && MyButton->Interactable())
    ScaleTo(PressToScale, ScaleDurationPress, EaseKind::CubicInOut);
}

void ButtonAnimation::OnPointerUp() {
  if (ifPlayAnimation && MyButton) ScaleTo(1, ScaleDurationUnPress, CurveManager::Instance()->CommonBtnAnim);
}

void ButtonAnimation::OnPointerClick(PointerEvent& event) {
  if (AudioPath.empty()) WwiseAudioManager::Instance()->PostEvent(ClickEvent);
  if (MyButton && !Object()->Get<Button>()) MyButton->OnPointer(PointerKind::Click, event);
}

void ButtonAnimation::ScaleTo(float share, float seconds, Ease ease) {
  _scaleTween.Stop();
  _scaleTween = tweens::Change(Object(), {this, &ButtonAnimation::RelativeScale},
                               {this, &ButtonAnimation::SetRelativeScale}, share, seconds);
  _scaleTween.Eased(std::move(ease));
}

/// Scales the button to `share` of its normal scale. Changes the size of the hit areas by the opposite factor, so that
/// their size on the screen stays the same. If other code has changed the button's scale since the last call, that
/// scale becomes the normal one.
void ButtonAnimation::SetRelativeScale(float share) {
  const float growth = std::exchange(_scaleShare, share) / share;
  if (Vector3 now = GetTransform()->LocalScale(); now != _lastSetScale) scaleOriginal = now;
  _lastSetScale = scaleOriginal * share;
  GetTransform()->SetLocalScale(_lastSetScale);
  for (const Ref<Rectangle>& area : rayCastObjs) {
    if (!area) continue;
    area->SetSize(area->Size() * growth);
    area->GetTransform()->SetLocalPosition(area->GetTransform()->LocalPosition() * growth);
  }
}
