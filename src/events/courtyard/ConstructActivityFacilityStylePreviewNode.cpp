#include "events/courtyard/ConstructActivityFacilityStylePreviewNode.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/courtyard/ConstructActivityBase.h"

void ConstructActivityFacilityStylePreviewNode::Init(Ref<ConstructActivityBase> event,
                                                     Shared<const RepairGroupInfoData> group, bool bought,
                                                     const std::string& progressBarPrefab,
                                                     Callback<void()> closePanel) {
  ShowGroup(*event, *group, bought, closePanel, progressBarPrefab);
  Show(FacStyleCostText, group->DecCost);
  FacStyleCostText->Object()->SetActive(!bought);
  CoinGameObject->SetActive(!bought);
  if (AffordableMark) AffordableMark->SetActive(!bought && event->GetTokenValue() >= group->DecCost);
  if (bought) ShowAsBought();
}

void ConstructActivityFacilityStylePreviewNode::ShowAsBought() {
  for (const auto& image : BackgroundImage) image->SetSprite(BoughtBackgroundSkin);
  for (const auto& image : FacBoardImage) image->SetSprite(BoughtBoardSkin);
  if (BackGroundAboveImage && BoughtBackGroundAboveSkin) BackGroundAboveImage->SetSprite(BoughtBackGroundAboveSkin);
}
