#pragma once
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripZone;

enum class EBonusRenderStatus { Hide, Appear, Open };

/// A gift basket beside the road.
class HawaiiTripBonusNode : public HawaiiTripClickDrawable {
 public:
  void SetBonusAppear(bool isCollected, bool speedUp, Callback<void()> onComplete);
  void SetBonusRenderAppear(bool speedUp, Callback<void()> onComplete);
  void SetBonusRenderGetReward(bool speedUp, Callback<void()> onComplete);
  /// Opens the basket and shows the reward. If the basket was opened before, there is no reward.
  void GetBonus(int stageIndex, Callback<void()> onComplete);
  /// Shows the basket's content in a bubble. Doesn't open the basket.
  void OnClick() override;

  std::string BonusSkin;      // how the reward panel draws the basket
  Ref<HawaiiTripZone> Cover;  // clouds that hide the basket at first; may be null
  EBonusRenderStatus RenderStatus = EBonusRenderStatus::Hide;

 protected:
  void OnWake() override;

 private:
  void AnimateToState(EBonusRenderStatus status, int look, bool speedUp, Callback<void()> onComplete);
};
