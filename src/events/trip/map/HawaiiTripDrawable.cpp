#include "events/trip/map/HawaiiTripDrawable.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/files/text/Text.h"
#include "engine/world/TouchCamera.h"
#include "ui/sprites/SpineHelpers.h"

std::string HawaiiTripDrawable::DAnimStill(int look) { return DAnimPrefix + ToText(look); }

std::string HawaiiTripDrawable::DAnimConv(int i) { return DAnimConvCustom(i - 1, i); }

std::string HawaiiTripDrawable::DAnimConvReve(int i) { return DAnimConvCustom(i + 1, i); }

std::string HawaiiTripDrawable::DAnimConvCustom(int from, int to) { return DAnimStill(from) + "_" + ToText(to); }

bool HawaiiTripDrawable::DAnimIsConving(const std::string& name) { return name.find('_') != std::string::npos; }

void HawaiiTripDrawable::OnWake() {
  if (DrawableType == EHawaiiSceneDrawableType::Unknow) Log::Error("HawaiiTripDrawable Err Type {0}", Object()->Name());
  if (!IsSkeleton()) return;
  _skeleton = Object()->Get<Skeleton>();
  _skeleton->Initialise(false);
  SwitchToAnimImm(DAnimIdle1, true);
}

// Clears `_onAnimationEnd` before the call, because the callback may set a new one.
void HawaiiTripDrawable::CallAnimationEndCallback() { std::exchange(_onAnimationEnd, nullptr)(); }

void HawaiiTripDrawable::SwitchToAnimImm(const std::string& name, bool loop) {
  CallAnimationEndCallback();
  if (SpineAnimationHelper::HasAnimation(_skeleton, name)) _skeleton->Play(name, loop);
}

void HawaiiTripDrawable::PlayOnce(const std::string& name, Callback<void()> next) {
  CallAnimationEndCallback();
  if (!SpineAnimationHelper::HasAnimation(_skeleton, name)) return next();  // otherwise `next` would never be called
  _onAnimationEnd = std::move(next);
  _skeleton->Play(name, false)->WhenComplete({this, &HawaiiTripDrawable::CallAnimationEndCallback});
}

void HawaiiTripDrawable::PlayToAnim(int look, bool speedUp, Callback<void()> onComplete) {
  PlayToAnim(false, look, false, speedUp, std::move(onComplete));
}

void HawaiiTripDrawable::PlayToAnim(bool reverse, int look, bool needFrom, bool speedUp, Callback<void()> onComplete) {
  const std::string from = DAnimStill(reverse ? look + 1 : look - 1);
  CallAnimationEndCallback();
  if (_skeleton && _skeleton->AnimationName() != from) {
    if (needFrom) return onComplete();
    SwitchToAnimImm(from, true);
  }
  const auto arrive = [this, look, onComplete] {
    SwitchToAnimImm(DAnimStill(look), true);
    onComplete();
  };
  if (speedUp) return arrive();
  PlayOnce(reverse ? DAnimConvReve(look) : DAnimConv(look), arrive);
}

bool HawaiiTripDrawable::PlayHitAnim(bool speedUp, Callback<void()> onComplete) {
  CallAnimationEndCallback();
  const std::string before = _skeleton ? _skeleton->AnimationName() : DAnimIdle1;
  if (speedUp || before == DAnimIdle1 || DAnimIsConving(before)) return false;
  PlayOnce(DAnimHit, [this, before, onComplete] {
    SwitchToAnimImm(before, true);
    onComplete();
  });
  return true;
}

void HawaiiTripClickDrawable::OnPress(bool pressed) {
  if (!pressed) return;
  TouchCamera::SetClickModeOfCurrentTouch(ClickMode::None);  // otherwise lifting the finger would call OnClick() again
  OnClick();
}
