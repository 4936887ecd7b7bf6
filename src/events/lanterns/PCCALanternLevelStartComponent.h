#pragma once
#include "engine/motion/tweens/Tween.h"
#include "events/lanterns/LanternActivity.h"
#include "events/widgets/EventPendant.h"

class PPCWSimpleProgressbar;

/// The lantern on the panels before and after a level. Each win fills its bar. When the bar is full, the gift opens.
class PCCALanternLevelStartComponent : public EventPendant<LanternActLevelStartComponentData> {
 public:
  PCCALanternLevelStartComponent();
  void Init() override;
  void OnSettleAnim(Ref<Transform> giftNode) override;
  /// Marks the gift as seen, because this panel has shown it.
  void OnClose() override;

  Ref<PPCWSimpleProgressbar> Progressbar;
  Ref<SceneObject> GiftNode;
  std::string GiftAnimName;
  float ProgressAnimDuration = 0.3f;

 private:
  void ShowProgress(float progress, int total);
  void OpenGiftAndShowNextStage();
  Tween Fill(int from, int to, int total, float seconds);

  float _shownProgress = 0;
};
