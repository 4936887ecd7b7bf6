#pragma once
#include "events/AttribHelper.h"

/// A condition under which a special offer appears. CheckCondition() can reset it.
class ICondition : public Tracked {
 public:
  virtual void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) = 0;
  virtual bool CheckCondition() = 0;
};

/// A condition whose operator and parameters come from the config sheet.
class ConditionBase : public ICondition {
 public:
  void InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) override;

 protected:
  /// Compares the value with the first parameter. Returns false if the parameter is missing or not a number.
  bool Compare(int value) const;

  AttribOp _compareOp = AttribOp::Unknown;
  std::vector<std::string> _paramValueList;
};
