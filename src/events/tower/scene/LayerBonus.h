#pragma once
#include "events/tower/scene/RepairIcon.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class Animator;
class Button;
class Sprite;
}  // namespace engine

/// The gift on a floor that isn't complete yet. The player can tap it to see what it contains.
class LayerBonus : public Component {
 public:
  void Init(bool needBonus, const std::string& layerBonusFacilityGroupId, int layerInfoBonusSkin);
  /// Plays the opening animation, then hides the gift and calls `onOpened`.
  void Open(Callback<void()> onOpened);
  void HidePreview();
  void HideBonus();
  void LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image);

  Ref<SceneObject> StaggingGo;  // shown together with the gift box
  Ref<Image> BonusNode;
  Ref<SceneObject> PreviewRootNode;
  Ref<Button> GiftPreviewButton;
  Ref<Image> ItemIcon;
  Ref<Animator> NodeAnimator;
  std::string PeekStateName = "shake";
  std::string OpenStateName = "open";
  std::vector<Asset<Sprite>> GiftSkins;
  WwiseAudioManager::EventType GiftBoxShakeHitEvent = {};

 private:
  void ShowPreview();
  void FinishOpening();

  RepairIcon _icon;
  std::vector<Callback<void()>> _whenOpened;
};
