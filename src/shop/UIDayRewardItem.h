#pragma once

namespace engine {
class Animator;
class CanvasGroup;
class Image;
class Rectangle;
class RichText;
class Sprite;
}  // namespace engine

/// A day in PanelDailyReward, shown as a letter. When it is opened, its seal breaks and the reward flies out. Days
/// start at 1.
class UIDayRewardItem : public Component {
 public:
  enum class UIDayRewardStatus { None, NotGetReward, HasGetReward, IsRewarding };

  void InitDayRewardItem(int dayIndex, int rewardDayIndex, int itemId, int quantity);
  /// Adds the second reward of the last day.
  void AddRewardItem(int itemId, int quantity);
  /// Multiplies the displayed quantities by `intDouble`.
  void ChangeItemNumber(int intDouble);
  void ChangeSealColor(Asset<Sprite> sprite);
  void ShowBorderEffect();

  /// Plays the animation in which the seal breaks. It calls OnPlayRewardAnimFinish() at its end.
  void OnPlayRewardAnim();
  /// Lets the reward fly to `flyPos`. At the end, raises the script event "OnDayRewardFlyAnimFinish".
  void OnPlayRewardAnimFinish();

  Ref<SceneObject> transNotGetReward;  // visible before the player claims the reward
  Ref<SceneObject> transHasGetReward;  // visible after the reward has flown out
  Ref<SceneObject> transIsRewarding;   // visible while the reward flies out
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
  Ref<Rectangle> flyPos;  // the target of the flying reward; a child of flyTransParent
  Ref<Animator> anim;
  Ref<SceneObject> BorderEffect;

 private:
  void SetRewardItemStatus(UIDayRewardStatus status);
  void RaiseFlightFinished() const;

  UIDayRewardStatus _status = UIDayRewardStatus::None;
};
