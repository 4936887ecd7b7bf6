#include "events/entrances/ActivityEntranceManagerContainer.h"

#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/entrances/ActivityEntranceManager.h"
#include "ui/TranslateManager.h"

void ActivityEntranceManagerContainer::RegisterEntrance(const std::string& entranceId, Condition condition) {
  RegisterEntrance(entranceId, std::move(condition), {}, {});
}

void ActivityEntranceManagerContainer::RegisterEntrance(const std::string& entranceId, Condition condition,
                                                        ClickAction onClickAction,
                                                        CountDownAction onProcessTimeAction) {
  if (entranceId.empty()) return;
  RemoveEntrance(entranceId);
  _actEntrance.push_back(std::make_shared<Entrance>(
      Entrance{entranceId, std::move(condition), std::move(onClickAction), std::move(onProcessTimeAction)}));
  ShowEntrance(entranceId);
}

void ActivityEntranceManagerContainer::RegisterActivityEntrance(const std::string& entranceId,
                                                                const std::string& activityId,
                                                                ClickAction onClickAction) {
  RegisterActivityEntrance(entranceId, activityId, std::move(onClickAction), nullptr);
}

void ActivityEntranceManagerContainer::RegisterActivityEntrance(const std::string& entranceId,
                                                                const std::string& activityId,
                                                                ClickAction onClickAction, Condition orWhile) {
  RegisterEntrance(
      entranceId,
      [activityId, orWhile] { return ActivityManager::Instance()->IsActivityOpen(activityId) || orWhile(); },
      std::move(onClickAction),
      [activityId](Ref<RichText> label) {
        const auto event = ActivityManager::Instance()->GetActivity(activityId);
        if (event && event->IsInOpenPeriod())  // not IsOpen(), which is false after the last stage
          ActivityUtil::ActCloseTimeWriteTmp(activityId, label);
        else
          label->SetText(TranslateManager::Instance()->Translate("UI_Common_Over"));
      });
}

void ActivityEntranceManagerContainer::RemoveEntrance(const std::string& entranceId) {
  CloseEntrance(entranceId);
  std::erase_if(_actEntrance, [&](const auto& entrance) { return entrance->id == entranceId; });
}

void ActivityEntranceManagerContainer::ShowEntrance(const std::string& entranceId) {
  const auto entrance = Find(entranceId);
  if (_compIns && entrance && entrance->IsConditionMet()) _compIns->ShowEntrance(entranceId);
}

void ActivityEntranceManagerContainer::CloseEntrance(const std::string& entranceId) {
  if (_compIns) _compIns->CloseEntrance(entranceId);
}

void ActivityEntranceManagerContainer::KnockOnEntrance(const std::string& entranceId) {
  if (_compIns) _compIns->KnockOnEntrance(entranceId);
}

void ActivityEntranceManagerContainer::ReloadAll() {
  if (_compIns) _compIns->ReloadAll();
}

std::vector<std::string> ActivityEntranceManagerContainer::CheckEntrance() const {
  std::vector<std::string> due;
  for (const auto& entrance : std::vector(_actEntrance))  // a copy, because a condition may change the list
    if (entrance->IsConditionMet()) due.push_back(entrance->id);
  return due;
}

ActivityEntranceManagerContainer::Condition ActivityEntranceManagerContainer::GetCondition(
    const std::string& entranceId) const {
  const auto entrance = Find(entranceId);
  return entrance ? entrance->condition : nullptr;
}

std::pair<ActivityEntranceManagerContainer::ClickAction, ActivityEntranceManagerContainer::CountDownAction>
ActivityEntranceManagerContainer::GetCallbacks(const std::string& entranceId) const {
  const auto entrance = Find(entranceId);
  if (!entrance) return {};
  return {entrance->click, entrance->countDown};
}

void ActivityEntranceManagerContainer::SetCompIns(Ref<ActivityEntranceManager> manager) { _compIns = manager; }

Shared<const ActivityEntranceManagerContainer::Entrance> ActivityEntranceManagerContainer::Find(
    const std::string& entranceId) const {
  for (const auto& entrance : _actEntrance)
    if (entrance->id == entranceId) return entrance;
  return nullptr;
}
