#pragma once

namespace engine {
class Animator;
class CanvasGroup;
class Image;
class Rectangle;
class RichText;
class Sprite;
}  // namespace engine

/// A day of "PanelDailyReward": a letter whose seal breaks, and from which the gift flies. Days count from 1.
class UIDayRewardItem : public Component {
 public:
  enum class UIDayRewardStatus { None, NotGetReward, HasGetReward, IsRewarding };

  void InitDayRewardItem(int dayIndex, int rewardDayIndex, int itemId, int quantity);
  /// The second gift, on the last day.
  void AddRewardItem(int itemId, int quantity);
  /// Shows so many times the gift.
  void ChangeItemNumber(int intDouble);
  void ChangeSealColor(Asset<Sprite> sprite);
  void ShowBorderEffect();

  /// Breaks the seal. Its animation ends with OnPlayRewardAnimFinish.
  void OnPlayRewardAnim();
  void OnPlayRewardAnimFinish();

  // What the letter shows before it is opened, after that, and while its gift flies.
  Ref<SceneObject> transNotGetReward;
  Ref<SceneObject> transHasGetReward;
  Ref<SceneObject> transIsRewarding;
  Ref<Image> spriteSealLeft;
  Ref<Image> spriteSealRight;
  Ref<RichText> txtDay;
  Ref<Image> imgHasGetItem;
  Ref<Image> imgHasGetItemB;
  Ref<Image> imgRewardItem;
  Ref<Image> imgRewardItemB;
  Ref<RichText> txtItemNumber;
  int itemNumber = 0;
  Ref<RichText> txtItemNumberB;
  int itemNumberB = 0;
  Ref<CanvasGroup> RootCanvasGroup;
  Ref<SceneObject> flyTransParent;
  Ref<Rectangle> flyPos;  // below it
  Ref<Animator> anim;
  Ref<SceneObject> BorderEffect;

 private:
  void SetRewardItemStatus(UIDayRewardStatus status);
  void FireFlyEnd() const;

  UIDayRewardStatus _status = UIDayRewardStatus::None;
};
