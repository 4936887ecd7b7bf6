#include "events/flowers/PCCAFlowerLevelStartComponent.h"

#include "content/GameAssetManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "framework/timers/FrameTimer.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/PanelPart.h"
#include "ui/panels/PopPanelCSDefine.h"

PCCAFlowerLevelStartComponent::PCCAFlowerLevelStartComponent()
    : EventPendant(ActivityManager::Flower, PopPanelCSDefine::PFlowerMain) {}

void PCCAFlowerLevelStartComponent::Init() {
  EventPendant::Init();
  SettleFxNode->SetActive(false);
  if (!ComponentData) return;
  ShowFlower(ComponentData->BuffImage, ComponentData->BuffBoostImageIndex);
  WinsText->Object()->Parent()->SetActive(ComponentData->WinsNeeded > 0);
  PanelPart::ShowText(WinsText, "UI_Common_Of", ComponentData->Wins, ComponentData->WinsNeeded);
}

bool PCCAFlowerLevelStartComponent::HasWinResultToShow() const {
  return ComponentData && ComponentData->BuffBoostImageIndex != ComponentData->ToBuffBoostImageIndex;
}

void PCCAFlowerLevelStartComponent::ShowFlower(const std::string& imageType, int boostImageIndex) {
  const auto original = GameAssetManager::LoadPrefab(FlowerLevelPathPrefix + imageType);
  if (!original) return;
  original->Copy(FlowerLevelImageRoot->Object());
  const bool known = boostImageIndex >= 0 && boostImageIndex < static_cast<int>(BuffBoostImageSprites.size());
  BuffBoostImage->SetSprite(known ? BuffBoostImageSprites[boostImageIndex] : nullptr);
  BuffBoostImage->Object()->SetActive(BuffBoostImage->SpriteOf() != nullptr);
}

void PCCAFlowerLevelStartComponent::OnSettleAnim(Ref<Transform>) {
  if (!HasWinResultToShow()) return;
  SettleFxNode->SetActive(false);
  SettleFxNode->SetActive(true);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::UiFlowerStar);
  MarlowFramework::FrameTimerExtensions::AttachTimer(this, SettleChangeDelay, [box = Ref(this)] {
    const Ref<SceneObject> root = box->FlowerLevelImageRoot->Object();
    for (int at = 0; at < root->ChildCount(); ++at)
      if (const auto flower = root->Child(at)) flower->SetActive(false);
    box->WinsText->Object()->Parent()->SetActive(false);
    box->ShowFlower(box->ComponentData->ToImageType, box->ComponentData->ToBuffBoostImageIndex);
  });
}
