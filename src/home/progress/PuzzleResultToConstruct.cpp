#include "home/progress/PuzzleResultToConstruct.h"

#include "config/ConfManager.h"
#include "config/sheets/story/ReactionBaseInfoSheet.h"
#include "engine/files/text/Text.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"

namespace {

constexpr int ManyMoves = 15;
constexpr int Streak = 3;
constexpr int FewTargets = 3;

}  // namespace

void PuzzleResultToConstruct::Reset() {
  _conditions = {};
  IsSuccess = IsFail = IsPaidCoin = IsPaidMoney = GetManyCoin = _hasReacted = false;
  MovesLeft = RewardCoin = 0;
  LastLevelFromAct.clear();
}

void PuzzleResultToConstruct::AddUseItem(int itemId) { ++UseItemDict[itemId]; }

void PuzzleResultToConstruct::ClearUseItem() { UseItemDict.Clear(); }

void PuzzleResultToConstruct::RecordMetConditions() {
  auto flag = [&](Condition condition, bool holds) { _conditions[static_cast<size_t>(condition)] |= holds; };
  if (IsSuccess) {
    flag(Condition::Success, true);
    flag(Condition::SuccessWithPayMoney, IsPaidMoney);
    flag(Condition::SuccessWithPayCoin, IsPaidCoin);
    flag(Condition::HasAmountMoves, MovesLeft >= ManyMoves);
    flag(Condition::GetManyCoins, GetManyCoin);
    flag(Condition::ContinousSuccess, ContinuousSuccessCount >= Streak);
    flag(Condition::SuccessLastMove, MovesLeft == 0);
  }
  if (IsFail) {
    flag(Condition::Fail, true);
    flag(Condition::ContinousFail, ContinuousFailCount >= Streak);
    flag(Condition::Almost, TargetCountLeft <= FewTargets);
    flag(Condition::OutofLife, Tessel::Construct::UserInfoManager::Instance()->LifeCount() == 0);
  }
}

bool PuzzleResultToConstruct::CheckCondition() {
  if ((!IsSuccess && !IsFail) || std::exchange(_hasReacted, true)) return false;
  RecordMetConditions();
  const std::string first = ToText(static_cast<Condition>(std::ranges::find(_conditions, true) - _conditions.begin()));
  auto reaction = ConfManager::Instance()->LoadReactionBaseInfoSheet()->GetReactionBaseInfoData(first);
  if (!reaction) {
    Log::Error("[quest] reaction not found: {}", first);
    return false;
  }
  if (Random::Float(0, 100) >= reaction->Probability) return false;
  const auto scene = [&](int index) { return reaction->ScreenplayPrefix + ToText(index); };
  int index = Random::Int(reaction->ScreenplayCount);
  // Don't show the same reaction twice in a row, if there is another one.
  if (scene(index) == _lastReaction) index = (index + 1) % std::max(reaction->ScreenplayCount, 1);
  _lastReaction = scene(index);
  ConstructManager::Instance()->SetStartScreenplay(_lastReaction);
  return true;
}
