#pragma once
#include "events/tower/scene/RepairIcon.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class Animator;
class Button;
class Sprite;
}  // namespace engine

/// The gift that waits on a floor until it is complete. A tap lets the player peek.
class LayerBonus : public Component {
 public:
  void Init(bool needBonus, const std::string& layerBonusFacilityGroupId, int layerInfoBonusSkin);
  /// Then it is gone.
  void Open(Callback<void()> onOpened);
  void HidePreview();
  void HideBonus();
  void LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image);

  Ref<SceneObject> StaggingGo;  // comes and goes with the box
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
  void Peek();
  void OnOpened();

  RepairIcon _icon;
  std::vector<Callback<void()>> _whenOpened;
};
