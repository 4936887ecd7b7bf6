#include "events/trip/HawaiiTripCommands.h"

#include "events/trip/HawaiiTripCommandSystem.h"
#include "events/trip/HawaiiTripManager.h"
#include "events/trip/HawaiiTripSceneManager.h"
#include "events/trip/map/HawaiiTripBonusNode.h"
#include "events/trip/map/HawaiiTripCar.h"
#include "events/trip/map/HawaiiTripSceneElement.h"
#include "events/trip/map/HawaiiTripStage.h"
#include "events/trip/map/HawaiiTripZone.h"
#include "events/trip/story/HawaiiTripStoryManager.h"

namespace {

Ref<HawaiiTripSceneManager> Map() { return HawaiiTripSceneManager::Instance(); }

/// Returns null if the stage has no basket, or if the event was removed while the map is open.
Ref<HawaiiTripBonusNode> BasketOf(int stageIndex) {
  const auto trip = HawaiiTripManager::Instance();
  return trip ? Map()->GetBonusNode(trip->GetStageBonusNodeId(stageIndex)) : nullptr;
}

}  // namespace

void HawaiiTripCommand::Undo() { throw std::logic_error("not implemented"); }

void NextFrameEmptyCommand::Execute() {
  HawaiiTripCommandSystem::Instance()->ExecuteUntilNextFrame();
  Finish();
}

void HideUICommand::Execute() {
  Map()->HideAllUI(_isHide);
  Finish();
}

void PlayStoryCommand::Execute() {
  if (IsFast || _story.empty()) return Finish();
  HawaiiTripStoryManager::Instance()->PlayStoryFromString(HawaiiTripManager::PickAndRecordDriveStory(_story),
                                                          FinishCallback());
}

void UnlockZoneCommand::Execute() {
  Log::Info("UnlockZoneCommand:{0}", _number);
  const auto zone = Map()->GetHawaiiTripZone(_number);
  if (!zone) return Finish();
  zone->Unlock(IsFast, FinishCallback());
}

void UnlockElementsCommand::Execute() {
  const auto element = Map()->GetHawaiiTripSceneElement(_number);
  if (!element) return Finish();
  element->Unlock(IsFast, FinishCallback());
}

void UnlockStageCommand::Execute() {
  if (const auto before = Map()->GetHawaiiTripSceneStage(_number - 1)) before->Finished(IsFast);
  const auto stage = Map()->GetHawaiiTripSceneStage(_number);
  if (!stage) return Finish();
  stage->Unlock(IsFast, FinishCallback());
}

void AppearStageCommand::Execute() {
  const auto stage = Map()->GetHawaiiTripSceneStage(_number);
  if (!stage) return Finish();
  stage->Appear(IsFast, FinishCallback());
}

void AppearBonusCommand::Execute() {
  const auto trip = HawaiiTripManager::Instance();
  const auto basket = BasketOf(_number);
  if (!basket) return Finish();
  basket->SetBonusAppear(trip->CheckBonusNodeRewarded(trip->GetStageBonusNodeId(_number)), IsFast, FinishCallback());
}

void GetBonusCommand::Execute() {
  const auto basket = BasketOf(_number);
  if (!basket) return Finish();
  basket->GetBonus(_number, FinishCallback());
}

namespace {

void Drive(Ref<Component> target, bool isFast, bool isPlayTogether, Callback<void()> onComplete) {
  const auto car = Map()->GetHawaiiTripCar();
  if (!car || !target) return onComplete();
  car->MoveToTarget(target->Object(), isFast, isPlayTogether, std::move(onComplete));
}

}  // namespace

void MoveCarToBonusCommand::Execute() {
  Drive(Map()->GetBonusNode(_number), IsFast, _isPlayTogether, FinishCallback());
}

void MoveCarCommand::Execute() {
  Drive(Map()->GetHawaiiTripSceneStage(_number), IsFast, _isPlayTogether, FinishCallback());
}

void CarMovingSayCommand::Execute() {
  const auto car = Map()->GetHawaiiTripCar();
  if (IsFast || !car) return Finish();
  car->SayWhenMoving(_number, FinishCallback());
}
