#pragma once
#include "framework/Singleton.h"

/// The glow and the sparks on the days of "PanelDailyReward", for its script. It has an object of its own there, for a
/// second copy destroys its object. Days count from 1, slots from 0; the last day has two slots.
class DailyRewardAnimatorManager : public MarlowFramework::Singleton<DailyRewardAnimatorManager> {
 public:
  /// Sparks around the gift, until PlayComeOutAnimation lets them burst.
  void AddAnimatorComponent(int dayIndex);
  void AddEffectComponent(int index);
  void PlayComeInAnimation(int) {}
  void PlayIdleAnimation(int dayIndex);
  void PlayComeOutAnimation(int dayIndex);
  void PlayAnimation(int index, const std::string& stateName);

  std::vector<Ref<SceneObject>> Days;
  std::vector<Ref<SceneObject>> IconObjects;
  Asset<SceneObject> particleEffect1;
  Asset<SceneObject> particleEffect2;

 private:
  template <class Step>
  static void OnSlotsOf(int dayIndex, Step step);

  std::vector<Callback<void()>> _comeOutCallbacks;
};
