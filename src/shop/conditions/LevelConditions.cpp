#include "shop/conditions/LevelConditions.h"

#include "engine/files/text/Text.h"
#include "home/scene/ConstructManager.h"

namespace {

const PuzzleResultToConstruct& LastLevelResult() { return ConstructManager::Instance()->PuzzleResult(); }

}  // namespace

bool LevelContinuousWin::CheckCondition() { return Compare(LastLevelResult().ContinuousSuccessCount); }
bool LevelContinuousFail::CheckCondition() { return Compare(LastLevelResult().ContinuousFailCount); }
bool BuyPlusFiveCount::CheckCondition() {
  return LastLevelResult().IsSuccess && Compare(LastLevelResult().BuyPlusFiveCount);
}
bool UseItemTypeCount::CheckCondition() {
  return LastLevelResult().IsSuccess && Compare(LastLevelResult().UseItemDict.Count());
}

bool UseItemsCount::CheckCondition() {
  return LastLevelResult().IsSuccess && std::ranges::all_of(_paramValueList, [this](const std::string& item) {
           const std::vector<std::string> parts = Split(item, '-');
           if (parts.size() < 2) return false;
           const std::optional<int> id = TryParse<int>(parts[0]), count = TryParse<int>(parts[1]);
           const int* used = id && count ? LastLevelResult().UseItemDict.Find(*id) : nullptr;
           return used && AttribHelper::Test(*used, *count, _compareOp);
         });
}
