#pragma once
#include "events/bird/ShurikenActivity.h"
#include "events/widgets/EventPendant.h"

namespace engine {
class SkeletonImage;
}

/// The bird beside the panels before and after a level. It moves from the step that was shown last to the present one.
class PCCAShurikenLevelStartComponent : public EventPendant<ShurikenLevelStartComponentData> {
 public:
  PCCAShurikenLevelStartComponent();
  void Init() override;
  void PlayAnim(const std::string& state) override;
  void OnAnimIn();
  void OnSettleAnim(Ref<Transform> giftNode) override;
  void SetShurikenShowState(int level);
  void SetShurikenShowStateTo(int from, int to);

  /// Rests in "0", "1" and so on, and moves by "1_2".
  Ref<SkeletonImage> ShurikenStateSpine;
};
