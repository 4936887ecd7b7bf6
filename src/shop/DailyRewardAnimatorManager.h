#pragma once
#include "framework/Singleton.h"

/// The glow and the sparks in PanelDailyReward, controlled by the panel's script. Don't add this singleton to a scene
/// object with other components: if a second instance is created, it destroys its scene object. Days start at 1, slots
/// at 0; the last day has two slots.
class DailyRewardAnimatorManager : public MarlowFramework::Singleton<DailyRewardAnimatorManager> {
 public:
  /// Shows sparks around the reward of this day, until PlayComeOutAnimation() replaces them by a burst.
  void AddAnimatorComponent(int dayIndex);
  void AddEffectComponent(int index);
  /// Does nothing.
  void PlayComeInAnimation(int) {}
  void PlayIdleAnimation(int dayIndex);
  /// Replaces the sparks on all rewards by a burst. Ignores `dayIndex`.
  void PlayComeOutAnimation(int dayIndex);
  void PlayAnimation(int index, const std::string& stateName);

  std::vector<Ref<SceneObject>> Days;
  std::vector<Ref<SceneObject>> IconObjects;
  Asset<SceneObject> particleEffect1;
  Asset<SceneObject> particleEffect2;

 private:
  template <class Step>
  static void ForEachSlotOf(int dayIndex, Step step);

  std::vector<Callback<void()>> _comeOutCallbacks;
};
