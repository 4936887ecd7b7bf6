#pragma once
#include "engine/script/AnyText.h"
#include "ui/panels/PanelPart.h"

namespace engine {
class Animator;
class Image;
class Rectangle;
class RichText;
}  // namespace engine

class PPCWSublineConstructLevelSuccRewardItem : public Component {
 public:
  /// `icon`: the full path of the picture.
  void Init(const std::string& icon, const AnyText& count);

  Ref<Image> ItemImage;
  Ref<RichText> ItemCount;
};

/// The rewards of a live event's level on "SuccessPanel", where other levels show the star. That panel calls all of
/// these functions.
class PPCWSublineConstructLevelSuccReward : public PanelPart {
 public:
  /// Shows this object if the player has received rewards for the last win.
  void SetRewards(const std::string& activityId);
  void GenerateItem(const std::string& icon, const AnyText& count);
  void OnShow();
  /// Moves the rewards to RewardFlyTarget. Despite the name, they stay visible there.
  void OnFlyAndHide();

  Ref<Rectangle> RewardLayoutRoot;
  Ref<Rectangle> RewardFlyRoot;
  Ref<Rectangle> RewardFlyControlNode;  // control point of the rewards' curved path
  Ref<Rectangle> RewardFlyTarget;
  Asset<SceneObject> RewardItemPrefab;
  std::string StartAnimName;
  float FlyAnimStartDelay = 0;
  float FlyAnimEachDelay = 0;
  float FlyAnimDuration = 0;
  float FxFadeOutDuration = 0.5f;
  float FlyScaleFactor = 0.5f;

 protected:
  void OnWake() override;

 private:
  void Fly(Ref<SceneObject> item, float delay);

  std::vector<Ref<SceneObject>> _flyItems;
};
