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

/// Creates conditions from a text of the config sheet, which contains a type, an operator and parameters:
///
///   LevelContinuousFail-Ge,3          three lost levels in a row, or more
///   UseItemsCount-Ge,10001-1,10006-1  a level won with both of these items
class ConditionFactory {
 public:
  /// Ignores letter case and spaces. Returns null for an empty text. An unknown type creates a LevelContinuousWin. If
  /// the operator is missing, all comparisons of the condition return false.
  static Owned<ICondition> CreateCondition(const std::string& prerequisite);
  static Owned<ICondition> CreateCondition(ConditionPrerequisiteType type, AttribOp compareOp,
                                           const std::vector<std::string>& paramList);
  static Owned<ICondition> CreateCondition(ConditionPrerequisiteType type);
};
