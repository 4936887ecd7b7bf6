#pragma once
#include "shop/conditions/ICondition.h"

class GameTutorialEvent;
class UnLockRegionEvent;

/// A part of the house has opened. It calls for the offers itself, at the end of the scene behind which no other one
/// waits, and holds only during that call.
class UnLockNewRegion : public ConditionBase {
 public:
  void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) override;
  bool CheckCondition() override;
  void Reset();

 private:
  void OnUnLockRegion(const UnLockRegionEvent& e);
  void OnScreenPlayFinished(const GameTutorialEvent& e);

  bool _hasUnlockRegion = false;
  bool _checkCondition = false;
};
