#pragma once
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/PanelPart.h"

class ConstructActivityBase;
class RepairGroupInfoData;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// A decoration on the main panel. A tap on one that is not bought shows it at its place, with its price.
class ConstructActivityFacilityStylePreviewNode : public PanelPart {
 public:
  void Init(Ref<ConstructActivityBase> event, Shared<const RepairGroupInfoData> group, bool bought,
            const std::string& progressBarPrefab, Callback<void()> closePanel);

  Ref<Button> CellButton;
  Ref<RichText> FacStyleNameText;
  Ref<RichText> FacStyleCostText;
  Ref<Image> FacStylePreviewImage;
  Ref<SceneObject> BoughtMarkNode;
  Ref<SceneObject> CoinGameObject;
  std::vector<Ref<Image>> BackgroundImage;
  std::vector<Ref<Image>> FacBoardImage;
  Ref<Image> BackGroundAboveImage;
  Asset<Sprite> BoughtBackgroundSkin;
  Asset<Sprite> BoughtBoardSkin;
  Asset<Sprite> BoughtBackGroundAboveSkin;
  WwiseAudioManager::EventType DecHitEvent = {};

 private:
  void WearBoughtSkins();
  static void LoadFacilityStyleSpriteAsync(const std::string& icon, Ref<Image> image);

  bool _bought = false;
};
