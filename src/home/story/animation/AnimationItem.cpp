#include "home/story/animation/AnimationItem.h"

#include "engine/files/text/Text.h"
#include "home/story/animation/AnimationList.h"
#include "home/story/animation/PersonAnimationHelper.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/drawables/LinkObject.h"
#include "home/story/persons/Person.h"

AnimationItem::AnimationItem(std::string name, bool reverse) : animName(std::move(name)), isReverse(reverse) {}

std::string AnimationItem::ToString() const { return Format("{0} ( reverse : {1})", animName, isReverse); }
bool AnimationItem::Equals(const AnimationItem& other) const {
  return animName == other.animName && isReverse == other.isReverse;
}
bool AnimationItem::MustPlayToEnd() const { return isReverse && _hasStarted; }

bool AnimationItem::IsFinished(const PersonAnimationHelper& helper) const {
  return _hasStarted && !helper.IsAnimationPlaying(animName);
}

void AnimationItem::JumpToEnd(AnimationList& list, Person&) {
  if (isReverse) list.ReEnqueueAutoReverseAnim(*this);
}

void AnimationItem::Play(Person& person) {
  _hasStarted = true;
  if (!person.drawableObject) return;
  SetAnimScale(person);
  SetMoveScale(person);
  if (isReverse)
    person.drawableObject->PlayReverseAnimation(animName);
  else
    person.drawableObject->PlayAnimation(animName, true);

  for (const Ref<LinkObject>& prop : person.CurrentLinkObjList()) {
    if (!prop) continue;
    std::string name = ToLower(person.drawableObject->DrawableID + "_" + animName);
    if (isReverse)
      prop->PlayReverseAnimation(name);
    else
      prop->PlayAnimation(name);
  }
}

void AnimationItem::SetAnimScale(Person& person) const {
  if (person.drawableObject) person.drawableObject->SetAnimationScale(isReverse ? -1 : 1);
}

void AnimationItem::SetMoveScale(Person& person) const {
  bool walks = animName == "zoulu" || animName == "tixiangzizoulu";
  if (!person.drawableObject || (!walks && animName != "paobu")) return;
  float matched = walks ? person.AnimationMoveSpeed() : person.AnimationRunSpeed();
  if (matched > 0) person.drawableObject->SetMoveScale(person.SpeedAnimCurve.At(person.MoveSpeed() / matched));
}
