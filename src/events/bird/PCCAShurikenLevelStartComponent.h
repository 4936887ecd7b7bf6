#pragma once
#include "events/bird/ShurikenActivity.h"
#include "events/widgets/EventPendant.h"

namespace engine {
class SkeletonImage;
}

/// The bird on the panels before and after a level. If the streak's step has changed, it plays the transition from the
/// step that was shown last.
class PCCAShurikenLevelStartComponent : public EventPendant<ShurikenLevelStartComponentData> {
 public:
  PCCAShurikenLevelStartComponent();
  void Init() override;
  void PlayAnim(const std::string& state) override;
  void OnAnimIn();
  void OnSettleAnim(Ref<Transform> giftNode) override;
  void SetShurikenShowState(int level);
  void SetShurikenShowStateTo(int from, int to);

  /// Animations: "0", "1" and so on are the idle animations of the streak's steps; "1_2" is the transition from step 1
  /// to step 2.
  Ref<SkeletonImage> ShurikenStateSpine;
};
