#include "home/story/animation/ResetOrientationAnimItem.h"

#include "home/story/drawables/DrawableObject.h"
#include "home/story/persons/Person.h"

namespace {

constexpr float RestTime = 0.2f;

void EndAnimatedFacing(Person& person) {
  if (person.drawableObject) person.drawableObject->IsUseAnimationFaceOver = true;
}

}  // namespace

ResetOrientationAnimItem::ResetOrientationAnimItem(std::string name) : AnimationItem(std::move(name), false) {}

void ResetOrientationAnimItem::Play(Person& person) {
  EndAnimatedFacing(person);
  AnimationItem::Play(person);
  _endTime = Clock::Time() + RestTime;
}

void ResetOrientationAnimItem::JumpToEnd(AnimationList& list, Person& person) {
  AnimationItem::JumpToEnd(list, person);
  EndAnimatedFacing(person);
}

bool ResetOrientationAnimItem::IsFinished(const PersonAnimationHelper&) const {
  return _hasStarted && Clock::Time() >= _endTime;
}
