#pragma once
#include "services/audio/WwiseAudioManager.h"

class BonusItemInfoData;
class BonusItemInfoSheet;
class ItemBaseInfoSheet;
namespace engine {
class Animator;
class Button;
class Image;
class RichText;
}  // namespace engine

class ConstructActivityProgressBarGiftPreviewItem : public Component {
 public:
  void Init(Shared<const BonusItemInfoData> line);
  PROPERTY static Shared<const ItemBaseInfoSheet> ItemSheet();

  Ref<Image> ItemIcon;
  Ref<RichText> ItemCount;
};

/// A gift box on the progress bar. A tap shows a preview of its contents.
class ConstructActivityProgressBarGiftNode : public Component {
 public:
  /// Without a bonus the gift box stays hidden.
  void Init(std::optional<int> bonusId, Callback<bool(int)> isSpecialItem);
  /// Shows or hides the gift box. A tap on the box calls `hideAll`, and then shows the preview.
  void SetGiftStatus(bool isShown, Callback<void()> hideAll);
  void ShowGift(bool isShown);
  void HidePreview();
  /// Plays the opening animation, hides the gift box, and then calls `onComplete`.
  void Open(Callback<void()> onComplete);
  PROPERTY static Shared<const BonusItemInfoSheet> BonusItemInfo();

  Ref<SceneObject> PreviewRootNode;
  Ref<Button> GiftPreviewButton;
  Ref<Transform> LayoutTransform;
  Ref<Animator> NodeAnimator;
  Asset<SceneObject> NormalPreviewItemPrefab;
  Asset<SceneObject> SpecialPreviewItemPrefab;
  std::string PeekStateName = "shake";
  std::string OpenStateName = "open";
  WwiseAudioManager::EventType GiftBoxShakeHitEvent = {};

 private:
  void ShowPreview(const Callback<void()>& hideAll);

  bool _doNotShow = false;
};
