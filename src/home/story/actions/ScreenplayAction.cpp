#include "home/story/actions/ScreenplayAction.h"

#include "engine/motion/machines/ActionMachine.h"
#include "framework/timers/TimerUtility.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/persons/PersonManager.h"

Ref<ActorController> ScreenplayAction::Controller() {
  if (_controller) return _controller;
  const Ref<SceneObject> object = gameObject ? gameObject : Machine() ? Machine()->Object() : nullptr;
  return _controller = object ? object->FindUpwards<ActorController>() : nullptr;
}

std::string ScreenplayAction::ScreenplayName() {
  const Ref<ActorController> controller = Controller();
  return controller ? controller->Object()->Name() : "";
}

void ScreenplayAction::ListenOnce(const std::string& eventName, Callback<void()> listener) {
  if (auto controller = Controller(); controller && !eventName.empty())
    controller->AddEventListener(eventName, listener);
}

void ScreenplayAction::WatchScreenplayEnd() {
  if (auto controller = Controller()) controller->OnActionComplete.Add({this, &ScreenplayAction::OnControllerComplete});
}

void ScreenplayAction::UnwatchScreenplayEnd() {
  if (auto controller = Controller())
    controller->OnActionComplete.Remove({this, &ScreenplayAction::OnControllerComplete});
}

void ScreenplayAction::OnControllerComplete(bool isInterrupt, Ref<ActorController>) { OnScreenplayEnd(isInterrupt); }

void ScreenplayAction::FinishIf(bool isDone) {
  if (isDone) Finish();
}

void ScreenplayAction::WarnAndFinish(std::string_view lacking, const std::string& name) {
  Log::Warning("[Screenplay] {}: an action of {} lacks its {} [{}]", ScreenplayName(), Machine() ? Machine()->Name : "",
               lacking, name);
  Finish();
}

Ref<FacilityBase> ScreenplayAction::EnsureFacility(const std::string& fullGUID) {
  if (fullGUID.empty() || !RegionManager::IsInstanceExist()) return nullptr;
  return RegionManager::Instance()->EnsureFacilityPrepared(fullGUID);
}

Ref<Person> ScreenplayAction::FindPerson(const std::string& personId) {
  return PersonManager::Instance()->GetPerson(personId);
}

Ref<Person> ScreenplayAction::AddPersonOrFinish(const std::string& personId, bool reserves) {
  const std::string id = personId.empty() ? ConstructManager::MainActor : personId;
  const Ref<ActorController> controller = Controller();
  Ref<Person> person = !reserves    ? PersonManager::Instance()->AddPerson(id)
                       : controller ? controller->AddPerson(id)
                                    : nullptr;
  if (!person) WarnAndFinish("person", id);
  return person;
}

void TriggeredAction::Enter() {
  if (EventTrigger.empty()) return DoAction();
  ListenOnce(EventTrigger, {this, &TriggeredAction::DoAction});
  Finish();
}

void ActorAction::DoAction() {
  _person = AddPersonOrFinish(PersonId, ReservesPerson());
  if (_person) Act(_person);
}

void ActorAction::After(const char* timerPrefix, float delay, Callback<void()> work) {
  _timerName.clear();
  if (delay <= 0) return work();
  _timerName = TimerUtility::Instance()->AddDelay(timerPrefix + NewGuid(), delay, work, _person->Object());
}

void ActorAction::WhenAnimationEnds(Ref<Person> person, const std::string& animation, Callback<void()> then) {
  if (!person->WillAnimationEnd(animation)) return then();
  person->SetAnimationEndCallBack(animation, [then](const std::string&) { then(); });
}

void ActorAction::Exit() {
  if (!_timerName.empty() && TimerUtility::IsInstanceExist())
    TimerUtility::Instance()->Cancel(std::exchange(_timerName, ""));
}
