#pragma once
#include "shop/conditions/ICondition.h"

class GameTutorialEvent;
class UnLockRegionEvent;

/// Offers a pack after a new region of the home was unlocked. When the last waiting screenplay has ended, this class
/// calls GiftOnSaleManager::CheckShowSpecialOfferGift(). The condition is only true during that call.
class UnLockNewRegion : public ConditionBase {
 public:
  /// Starts to wait for a new region. Every region counts, whatever the parameters are.
  void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) override;
  bool CheckCondition() override;
  void Reset();

 private:
  void OnUnLockRegion(const UnLockRegionEvent& e);
  void OnScreenPlayFinished(const GameTutorialEvent& e);

  bool _hasUnlockRegion = false;
  bool _checkCondition = false;
};
