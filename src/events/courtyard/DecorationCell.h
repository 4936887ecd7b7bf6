#pragma once
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/PanelPart.h"

class ActivityBase;
class RepairGroupInfoData;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// Cell of a decoration on the event's main panel. A tap previews the decoration in the home, if the player doesn't own
/// it yet.
class DecorationCell : public PanelPart {
 public:
  static Asset<Sprite> LoadFacilityStyleSprite(const std::string& icon);
  static void LoadFacilityStyleSprite(const std::string& icon, Ref<Image> image);
  // The image stays transparent until the picture is loaded.
  static void LoadFacilityStyleSpriteAsync(const std::string& icon, Ref<Image> image);
  static void LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image);

  /// Plays the state on the cell's own animator, if it has one and `condition` is true.
  void PlayAnimWhenCondition(const std::string& stateName, bool condition);

  Ref<Button> CellButton;
  Ref<RichText> FacStyleNameText;
  Ref<Image> FacStylePreviewImage;
  Ref<SceneObject> BoughtMarkNode;
  WwiseAudioManager::EventType DecHitEvent = {};

 protected:
  /// Shows a decoration in this cell. `progressBarPrefab`: progress bar for the panel that sells the decoration.
  void ShowGroup(const ActivityBase& event, const RepairGroupInfoData& group, bool bought, Callback<void()> closePanel,
                 const std::string& progressBarPrefab = "");
};
