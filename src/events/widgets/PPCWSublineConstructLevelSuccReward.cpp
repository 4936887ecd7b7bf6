#include "events/widgets/PPCWSublineConstructLevelSuccReward.h"

#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/LevelSource.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "puzzle/view/CurveUtility.h"

void PPCWSublineConstructLevelSuccRewardItem::Init(const std::string& icon, const AnyText& count) {
  ConstructSpriteManager::LoadTexture(ItemImage, icon);
  PanelPart::Show(ItemCount, count.Text());
}

/// Sets the animation to its first frame, and stops it until OnShow().
void PPCWSublineConstructLevelSuccReward::OnWake() {
  const auto motion = Object()->Get<Animator>();
  motion->PlayState(StartAnimName);
  motion->Advance(0);
  motion->SetEnabled(false);
}

void PPCWSublineConstructLevelSuccReward::SetRewards(const std::string& activityId) {
  const auto rewards = LevelSource::Of(activityId)->GetRewardsWhenLevelSucc();
  if (rewards.empty()) return;
  for (const auto& reward : rewards) GenerateItem(reward.Icon, reward.Count);
  Object()->SetActive(true);
}

void PPCWSublineConstructLevelSuccReward::GenerateItem(const std::string& icon, const AnyText& count) {
  const auto item = RewardItemPrefab->Copy(RewardLayoutRoot->Object());
  item->SetIndex(0);  // the row is filled from right to left
  item->Get<PPCWSublineConstructLevelSuccRewardItem>()->Init(icon, count);
  _flyItems.push_back(item);
}

void PPCWSublineConstructLevelSuccReward::OnShow() {
  const auto motion = Object()->Get<Animator>();
  motion->SetEnabled(true);
  motion->PlayState(StartAnimName);
}

void PPCWSublineConstructLevelSuccReward::OnFlyAndHide() {
  for (size_t at = 0; at < _flyItems.size(); ++at) Fly(_flyItems[at], FlyAnimStartDelay + FlyAnimEachDelay * at);
}

void PPCWSublineConstructLevelSuccReward::Fly(Ref<SceneObject> item, float delay) {
  item->SetParent(RewardFlyRoot->Object(), Keep::World);
  if (const auto glow = item->Child("fxNode")) tweens::ScaleTo(glow, 0, FxFadeOutDuration).Delayed(FlyAnimStartDelay);
  const auto place = [](const auto& thing) { return thing->Object()->GetTransform()->Position(); };
  const std::vector<Vector3> way{item->GetTransform()->Position(), place(RewardFlyControlNode), place(RewardFlyTarget)};
  tweens::FollowPath(item, CurveUtility::GetBezierPoints(way, 100), FlyAnimDuration)
      .Eased(EaseKind::SineIn)
      .Delayed(delay);
  tweens::ScaleTo(item, item->GetTransform()->LocalScale() * FlyScaleFactor, FlyAnimDuration)
      .Eased(EaseKind::SineIn)
      .Delayed(delay);
}
