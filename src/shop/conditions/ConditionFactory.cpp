#include "shop/conditions/ConditionFactory.h"

#include "engine/files/text/Text.h"
#include "shop/conditions/LevelConditions.h"
#include "shop/conditions/LevelFailNoLifeAndCloseLifeBuyPanel.h"
#include "shop/conditions/UnLockNewRegion.h"

namespace {

using Condition = Owned<ICondition>;

template <class T>
Condition Make() {
  return std::make_unique<T>();
}

/// Functions that create the conditions, in the order of ConditionPrerequisiteType.
constexpr Condition (*Makers[])() = {&Make<LevelContinuousWin>, &Make<LevelContinuousFail>,
                                     &Make<BuyPlusFiveCount>,   &Make<UseItemTypeCount>,
                                     &Make<UseItemsCount>,      &Make<LevelFailNoLifeAndCloseLifeBuyPanel>,
                                     &Make<UnLockNewRegion>};

template <class T>
T Named(const std::string& name) {
  return static_cast<T>(TryParseEnum(TypeOf<T>(), Trim(name), LetterCase::Any).value_or(0));
}

}  // namespace

Condition ConditionFactory::CreateCondition(const std::string& prerequisite) {
  if (prerequisite.empty()) return nullptr;
  std::vector<std::string> pieces = Split(prerequisite, ',');
  const std::vector<std::string> head = Split(pieces.front(), '-');
  pieces.erase(pieces.begin());
  for (std::string& piece : pieces) piece = Trim(piece);
  return CreateCondition(Named<ConditionPrerequisiteType>(head[0]), Named<AttribOp>(head.size() > 1 ? head[1] : ""),
                         pieces);
}

Condition ConditionFactory::CreateCondition(ConditionPrerequisiteType type, AttribOp compareOp,
                                            const std::vector<std::string>& paramList) {
  Condition condition = CreateCondition(type);
  if (condition) condition->InitCondition(compareOp, paramList);
  return condition;
}

Condition ConditionFactory::CreateCondition(ConditionPrerequisiteType type) {
  const auto place = static_cast<size_t>(type);
  return place < std::size(Makers) ? Makers[place]() : nullptr;
}
