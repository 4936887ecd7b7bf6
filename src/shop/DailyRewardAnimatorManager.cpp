#include "shop/DailyRewardAnimatorManager.h"

#include "shop/ParsedDailyReward.h"
#include "ui/panels/MethodWrapper.h"

namespace {

constexpr const char* Idle = "day_glow_idle";
constexpr float EffectScale = 1.1f;

Ref<SceneObject> CopyTo(const Asset<SceneObject>& effect, Ref<SceneObject> icon, bool isActive) {
  Ref<SceneObject> placed = effect->Copy(icon);
  placed->SetActive(isActive);
  return placed;
}

Ref<SceneObject> At(const std::vector<Ref<SceneObject>>& objects, int index) {
  return index >= 0 && index < std::ssize(objects) ? objects[index] : nullptr;
}

}  // namespace

template <class Step>
void DailyRewardAnimatorManager::ForEachSlotOf(int dayIndex, Step step) {
  step(dayIndex - 1);
  if (dayIndex == ParsedDailyReward::WEEK_DAY_COUNT) step(dayIndex);
}

void DailyRewardAnimatorManager::AddAnimatorComponent(int dayIndex) {
  ForEachSlotOf(dayIndex, [this](int slot) { AddEffectComponent(slot); });
}

void DailyRewardAnimatorManager::AddEffectComponent(int index) {
  Ref<SceneObject> icon = At(IconObjects, index);
  if (!icon) return;
  Ref<SceneObject> sparks = CopyTo(particleEffect1, icon, true), burst = CopyTo(particleEffect2, icon, false);
  sparks->GetTransform()->SetLocalScale({EffectScale, EffectScale, EffectScale});
  _comeOutCallbacks.push_back([sparks, burst] {
    if (sparks) sparks->Destroy();
    if (burst) burst->SetActive(true);
  });
}

void DailyRewardAnimatorManager::PlayIdleAnimation(int dayIndex) {
  ForEachSlotOf(dayIndex, [this](int slot) { PlayAnimation(slot, Idle); });
}

/// Removes the sparks from all rewards, and plays a burst effect instead.
void DailyRewardAnimatorManager::PlayComeOutAnimation(int) {
  for (const Callback<void()>& comeOut : std::exchange(_comeOutCallbacks, {})) comeOut();
}

void DailyRewardAnimatorManager::PlayAnimation(int index, const std::string& stateName) {
  if (Ref<SceneObject> day = At(Days, index)) MethodWrapper::AnimatorPlay(day, stateName);
}
