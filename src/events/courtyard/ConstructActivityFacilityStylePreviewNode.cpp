#include "events/courtyard/ConstructActivityFacilityStylePreviewNode.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructActivityBase.h"
#include "home/progress/RepairManager.h"
#include "ui/panels/MethodWrapper.h"

void ConstructActivityFacilityStylePreviewNode::Init(Ref<ConstructActivityBase> event,
                                                     Shared<const RepairGroupInfoData> group, bool bought,
                                                     const std::string& progressBarPrefab,
                                                     Callback<void()> closePanel) {
  TranslateManager::Instance()->InitTextMeshProComponent(FacStyleNameText, group->GroupName);
  Show(FacStyleCostText, group->DecCost);
  LoadFacilityStyleSpriteAsync(group->GroupIcon, FacStylePreviewImage);
  _bought = bought;
  BoughtMarkNode->SetActive(bought);
  FacStyleCostText->Object()->SetActive(!bought);
  CoinGameObject->SetActive(!bought);
  if (bought) {
    WearBoughtSkins();
    Click(CellButton, [cell = this] { MethodWrapper::AnimatorPlay(cell->Object(), "hit"); });
    return;
  }
  Click(CellButton, [id = event->ActivityId, group, progressBarPrefab, closePanel, sound = DecHitEvent] {
    closePanel();
    WwiseAudioManager::Instance()->PostEvent(sound);
    RepairManager::Instance()->ShowDecorateBuy(group->GroupId, ActivityManager::Instance()->GetActivity(id).Get(),
                                               progressBarPrefab);
  });
}

void ConstructActivityFacilityStylePreviewNode::WearBoughtSkins() {
  for (const auto& image : BackgroundImage) image->SetSprite(BoughtBackgroundSkin);
  for (const auto& image : FacBoardImage) image->SetSprite(BoughtBoardSkin);
  if (BackGroundAboveImage && BoughtBackGroundAboveSkin) BackGroundAboveImage->SetSprite(BoughtBackGroundAboveSkin);
}

void ConstructActivityFacilityStylePreviewNode::LoadFacilityStyleSpriteAsync(const std::string& icon,
                                                                             Ref<Image> image) {
  image->SetTint({1, 1, 1, 0});
  GameAssetManager::Instance()->LoadAssetAsync<Sprite>("Texture/RepairIcon/" + icon, [image](Asset<Sprite> sprite) {
    if (!image) return;
    image->SetSprite(sprite);
    image->SetTint({1, 1, 1, 1});
  });
}
