#pragma once
#include "events/courtyard/DecorationCell.h"

class ConstructActivityBase;

/// Cell of a decoration that is sold for tokens. Shows the price.
class ConstructActivityFacilityStylePreviewNode : public DecorationCell {
 public:
  void Init(Ref<ConstructActivityBase> event, Shared<const RepairGroupInfoData> group, bool bought,
            const std::string& progressBarPrefab, Callback<void()> closePanel);

  Ref<RichText> FacStyleCostText;
  Ref<SceneObject> CoinGameObject;
  Ref<SceneObject> AffordableMark;  // shown behind a price that the player can pay; may be null
  std::vector<Ref<Image>> BackgroundImage;
  std::vector<Ref<Image>> FacBoardImage;
  Ref<Image> BackGroundAboveImage;
  Asset<Sprite> BoughtBackgroundSkin;
  Asset<Sprite> BoughtBoardSkin;
  Asset<Sprite> BoughtBackGroundAboveSkin;

 private:
  void ShowAsBought();
};
