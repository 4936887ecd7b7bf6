#include "home/story/actions/AppearanceActions.h"

#include "home/story/paths/PersonMoveHelper.h"
#include "home/story/persons/PersonManager.h"
#include "home/story/screenplays/ScreenplayManager.h"

void ActorScreenPlayInit::Enter() {
  Finish();
  const auto info = ScreenplayManager::Instance()->GetScreenplayInfo(ScreenplayName());
  if (!info) return;
  if (NeedHideUnrefPeople) PersonManager::Instance()->RemoveLeavingPersons();
  std::vector<Ref<Person>> others = PersonManager::Instance()->AllPerson;
  for (const std::string& name : info->ActorNameList) {
    const Ref<Person> actor = FindPerson(name);
    if (!actor) continue;
    std::erase(others, actor);
    actor->SetVisible(true, true, PersonManager::QuestReason);
    actor->ResetForQuestPlay(false);
    actor->ResetAnim();
  }
  if (!NeedHideUnrefPeople) return;
  _reason = "the scene " + ScreenplayName();
  for (Ref<Person> other : others)
    if (other) other->SetVisible(false, true, _reason);
  WatchScreenplayEnd();
}

void ActorScreenPlayInit::OnScreenplayEnd(bool) {
  for (Ref<Person> other : std::vector(PersonManager::Instance()->AllPerson))
    if (other) other->SetVisible(true, false, _reason);
}

void ActorSetScale::Act(Ref<Person> person) {
  After("ActorSetScale_", Delay, [person, scale = Scale, timeScale = TimeScale, finish = Finisher()] {
    person->SetScale(scale, timeScale);
    finish();
  });
}

void ActorSetShadow::Act(Ref<Person> person) {
  After("ActorSetShadow_", Delay, [person, isShown = IsShowShadow, finish = Finisher()] {
    person->SetShadowVisible(isShown);
    finish();
  });
}

void ActorChangeSkin::Act(Ref<Person> person) {
  After("ActorChangeSkin_", Delay, [person, skin = DrawableID, finish = Finisher()] {
    person->ChangeSkin(skin);
    finish();
  });
  FinishIf(IsFastFinish);
}

void ActionSetPersonOverlay::Enter() {
  if (Ref<Person> person = FindPerson(PersonID)) {
    const Vector3 at = person->GetTransform()->Position();
    person->GetTransform()->SetPosition(IsSetOverlay ? Vector3{at.x, at.y, PersonZValue}
                                                     : PersonMoveHelper::TransPosition(at));
  }
  Finish();
}

void ActionSetPersonShadowVisible::Enter() {
  if (Ref<Person> person = FindPerson(PersionID)) person->SetShadowVisible(IsVisible);
  Finish();
}
