#pragma once
#include "events/courtyard/DecorationCell.h"

class ConstructActivityBase;

/// With a price in tokens.
class ConstructActivityFacilityStylePreviewNode : public DecorationCell {
 public:
  void Init(Ref<ConstructActivityBase> event, Shared<const RepairGroupInfoData> group, bool bought,
            const std::string& progressBarPrefab, Callback<void()> closePanel);

  Ref<RichText> FacStyleCostText;
  Ref<SceneObject> CoinGameObject;
  Ref<SceneObject> AffordableMark;  // behind a price that he can pay; may be absent
  std::vector<Ref<Image>> BackgroundImage;
  std::vector<Ref<Image>> FacBoardImage;
  Ref<Image> BackGroundAboveImage;
  Asset<Sprite> BoughtBackgroundSkin;
  Asset<Sprite> BoughtBoardSkin;
  Asset<Sprite> BoughtBackGroundAboveSkin;

 private:
  void WearBoughtSkins();
};
