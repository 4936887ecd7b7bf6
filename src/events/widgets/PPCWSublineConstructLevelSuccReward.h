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
  /// The icon by its whole path.
  void Init(const std::string& icon, const AnyText& count);

  Ref<Image> ItemImage;
  Ref<RichText> ItemCount;
};

/// What a won level of an event has brought, in the star's place on "SuccessPanel". That calls all of it.
class PPCWSublineConstructLevelSuccReward : public PanelPart {
 public:
  /// Shows it when there is something.
  void SetRewards(const std::string& activityId);
  void GenerateItem(const std::string& icon, const AnyText& count);
  void OnShow();
  /// They stay where they arrive.
  void OnFlyAndHide();

  Ref<Rectangle> RewardLayoutRoot;
  Ref<Rectangle> RewardFlyRoot;
  Ref<Rectangle> RewardFlyControlNode;  // their way bends towards it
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
