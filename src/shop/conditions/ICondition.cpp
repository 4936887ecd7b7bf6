#include "shop/conditions/ICondition.h"

#include "engine/files/text/Text.h"

void ConditionBase::InitCondition(AttribOp compareOp, const std::vector<std::string>& paramList) {
  _compareOp = compareOp;
  _paramValueList = paramList;
}

bool ConditionBase::Compare(int value) const {
  std::optional<int> wanted = _paramValueList.empty() ? std::nullopt : TryParse<int>(_paramValueList.front());
  return wanted && AttribHelper::Test(value, *wanted, _compareOp);
}
