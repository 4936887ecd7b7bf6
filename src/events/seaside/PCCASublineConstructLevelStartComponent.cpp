#include "events/seaside/PCCASublineConstructLevelStartComponent.h"

#include "config/ConfManager.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/UnseenPrizeList.h"
#include "events/seaside/SublineConstructAct.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/TranslateManager.h"

void PCCASublineConstructLevelStartComponent::Init() {
  StartLevelComponent::Init();
  TranslateManager::Instance()->InitTextMeshProComponent(TipText, RewardTipKey);
  if (ComponentData) FillRewards(ComponentData->BonusId, ComponentData->GroupId);
}

RowGroup<BonusItemInfoData> PCCASublineConstructLevelStartComponent::GetBonusItemInfos(int bonusId) {
  return ConfManager::Instance()->LoadBonusItemInfoSheet()->GetBonusItemInfoDataList(bonusId);
}

std::string PCCASublineConstructLevelStartComponent::GetIcon(const BonusItemInfoData& line) {
  const auto item = SublineConstructAct::GetItemBaseInfo(line.ItemId);
  return item ? item->Icon : "";
}

void PCCASublineConstructLevelStartComponent::FillRewards(int bonusId, const std::string& groupId) {
  for (const auto* group : {&RewardGroup1, &RewardGroup2, &RewardGroup3})
    for (const auto& image : *group) image->Object()->SetActive(false);
  const auto rewards = SublineConstructAct::RewardsOf(bonusId, groupId);
  if (rewards.empty()) return BackFxObject->SetActive(false);
  const auto& places = rewards.size() == 1 ? RewardGroup1 : rewards.size() == 2 ? RewardGroup2 : RewardGroup3;
  for (size_t at = 0; at < std::min(places.size(), rewards.size()); ++at) {
    places[at]->Object()->SetActive(true);
    ConstructSpriteManager::LoadTexture(places[at], rewards[at].Icon);
  }
}

void PCCASublineConstructLevelStartComponent::PlayAnim(const std::string& state) {
  StartLevelComponent::PlayAnim(state);
  if (!ComponentData || ComponentUsage != EStartLevelComponentUsage::LevelSucc || state != "in") return;
  // The player sees the reward here, so the home scene needn't show it.
  UnseenPrizeList::Remove(ComponentData->BonusId);
  StartRoutine(ShowNextReward());
}

Routine PCCASublineConstructLevelStartComponent::ShowNextReward() {
  co_await Seconds(OnLevelSuccShowStartDelay);
  SettleFxObject->SetActive(false);
  SettleFxObject->SetActive(true);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::Play_SuccessNode_Gift_Hawaii);
  co_await Seconds(OnLevelSuccChangeNextDelay);
  const bool isLast = ComponentData->NextBonusId <= 0 && ComponentData->NextGroupId.empty();
  if (isLast) {
    Object()->SetActive(false);
    co_return;
  }
  TranslateManager::Instance()->InitTextMeshProComponent(TipText, NextTipKey);
  FillRewards(ComponentData->NextBonusId, ComponentData->NextGroupId);
}
