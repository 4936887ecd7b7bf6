#pragma once
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripZone;

enum class EBonusRenderStatus { Hide, Appear, Open };

/// A picnic basket at the road.
class HawaiiTripBonusNode : public HawaiiTripClickDrawable {
 public:
  void SetBonusAppear(bool isCollected, bool speedUp, Callback<void()> onComplete);
  void SetBonusRenderAppear(bool speedUp, Callback<void()> onComplete);
  void SetBonusRenderGetReward(bool speedUp, Callback<void()> onComplete);
  /// Opens it, and shows what lies in it. Once only.
  void GetBonus(int stageIndex, Callback<void()> onComplete);
  void OnClick() override;

  std::string BonusSkin;      // how the panel shows it
  Ref<HawaiiTripZone> Cover;  // the clouds that may hide it
  EBonusRenderStatus RenderStatus = EBonusRenderStatus::Hide;

 protected:
  void OnWake() override;

 private:
  void Reach(EBonusRenderStatus status, int look, bool speedUp, Callback<void()> onComplete);
};
