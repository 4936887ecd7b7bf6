#pragma once
#include "engine/core/Owned.h"
#include "shop/conditions/ICondition.h"

enum class ConditionPrerequisiteType {
  LevelContinuousWin,
  LevelContinuousFail,
  BuyPlusFiveCount,
  UseItemTypeCount,
  UseItemsCount,
  LevelFailNoLife,
  UnLockNewRegion
};

/// Reads how the sheet writes a condition: kind, operator and parameters.
///
///   LevelContinuousFail-Ge,3          three lost levels in a row, or more
///   UseItemsCount-Ge,10001-1,10006-1  a level won with both of these
class ConditionFactory {
 public:
  /// Letter case and blanks do not matter. A kind that is not known is the first one; an operator that is missing never
  /// lets it hold. None for an empty text.
  static Owned<ICondition> CreateCondition(const std::string& prerequisite);
  static Owned<ICondition> CreateCondition(ConditionPrerequisiteType type, AttribOp compareOp,
                                           const std::vector<std::string>& paramList);
  static Owned<ICondition> CreateCondition(ConditionPrerequisiteType type);
};
