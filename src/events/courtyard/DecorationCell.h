#pragma once
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/PanelPart.h"

class ActivityBase;
class RepairGroupInfoData;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// A decoration on the main panel of its event. A tap on one that the player does not own shows it at its place.
class DecorationCell : public PanelPart {
 public:
  static Asset<Sprite> LoadFacilityStyleSprite(const std::string& icon);
  static void LoadFacilityStyleSprite(const std::string& icon, Ref<Image> image);
  // Transparent until the picture has come.
  static void LoadFacilityStyleSpriteAsync(const std::string& icon, Ref<Image> image);
  static void LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image);

  /// On the cell's own animator, if it has one.
  void PlayAnimWhenCondition(const std::string& stateName, bool condition);

  Ref<Button> CellButton;
  Ref<RichText> FacStyleNameText;
  Ref<Image> FacStylePreviewImage;
  Ref<SceneObject> BoughtMarkNode;
  WwiseAudioManager::EventType DecHitEvent = {};

 protected:
  /// The bar is for the panel that sells.
  void ShowGroup(const ActivityBase& event, const RepairGroupInfoData& group, bool bought, Callback<void()> closePanel,
                 const std::string& progressBarPrefab = "");
};
