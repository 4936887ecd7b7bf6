#pragma once
#include "events/AttribHelper.h"

/// What must hold for an offer to come. Asking may change its state.
class ICondition : public Tracked {
 public:
  virtual void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) = 0;
  virtual bool CheckCondition() = 0;
};

/// With an operator and parameters, as the sheet has them. A parameter that is no number lets nothing hold.
class ConditionBase : public ICondition {
 public:
  void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) override;

 protected:
  /// Against the first parameter.
  bool Compare(int value) const;

  AttribOp _compareOp = AttribOp::Unknown;
  std::vector<std::string> _paramValueList;
};
