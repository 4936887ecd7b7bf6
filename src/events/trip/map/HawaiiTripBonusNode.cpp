#include "events/trip/map/HawaiiTripBonusNode.h"

#include "engine/core/objects/SceneObject.h"
#include "events/trip/HawaiiTripManager.h"
#include "events/trip/HawaiiTripSceneManager.h"
#include "events/trip/map/HawaiiTripPopBonus.h"
#include "events/trip/map/HawaiiTripZone.h"

void HawaiiTripBonusNode::OnWake() {
  HawaiiTripClickDrawable::OnWake();
  RenderStatus = EBonusRenderStatus::Hide;
}

void HawaiiTripBonusNode::SetBonusAppear(bool isCollected, bool speedUp, Callback<void()> onComplete) {
  if (isCollected)
    SetBonusRenderGetReward(true, std::move(onComplete));
  else
    SetBonusRenderAppear(speedUp, std::move(onComplete));
}

void HawaiiTripBonusNode::SetBonusRenderAppear(bool speedUp, Callback<void()> onComplete) {
  AnimateToState(EBonusRenderStatus::Appear, 2, speedUp, std::move(onComplete));
}

void HawaiiTripBonusNode::SetBonusRenderGetReward(bool speedUp, Callback<void()> onComplete) {
  AnimateToState(EBonusRenderStatus::Open, 3, speedUp, std::move(onComplete));
}

void HawaiiTripBonusNode::AnimateToState(EBonusRenderStatus status, int look, bool speedUp,
                                         Callback<void()> onComplete) {
  PlayToAnim(look, speedUp, [this, status, onComplete] {
    onComplete();
    RenderStatus = status;
  });
}

void HawaiiTripBonusNode::GetBonus(int stageIndex, Callback<void()> onComplete) {
  const auto trip = HawaiiTripManager::Instance();
  if (trip->CheckBonusNodeRewarded(trip->GetStageBonusNodeId(stageIndex))) {
    onComplete();
    return SetBonusRenderGetReward(true, nullptr);
  }
  Log::Info("GetBonusHideAllUI ON");
  HawaiiTripSceneManager::Instance()->HideAllUI(true);
  const auto closed = [onComplete] {
    Log::Info("GetBonusHideAllUI OFF");
    if (const auto map = HawaiiTripSceneManager::Instance()) map->HideAllUI(false);
    onComplete();
  };
  SetBonusRenderGetReward(false, [this, stageIndex, closed] {
    if (const auto trip = HawaiiTripManager::Instance())
      trip->GetBonus(stageIndex, BonusSkin, closed);
    else
      closed();  // the event was removed during the animation
  });
}

void HawaiiTripBonusNode::OnClick() {
  if (RenderStatus != EBonusRenderStatus::Appear || (Cover && Cover->IsActive())) return;
  PlayHitAnim(false, nullptr);
  if (const auto cloud = Object()->FindInTree<HawaiiTripPopBonus>()) cloud->PopCloud();
}
