#include "shop/conditions/LevelConditions.h"

#include "engine/files/text/Text.h"
#include "home/scene/ConstructManager.h"

namespace {

const PuzzleResultToConstruct& Last() { return ConstructManager::Instance()->PuzzleResult(); }

}  // namespace

bool LevelContinuousWin::CheckCondition() { return Compare(Last().ContinuousSuccessCount); }
bool LevelContinuousFail::CheckCondition() { return Compare(Last().ContinuousFailCount); }
bool BuyPlusFiveCount::CheckCondition() { return Last().IsSuccess && Compare(Last().BuyPlusFiveCount); }
bool UseItemTypeCount::CheckCondition() { return Last().IsSuccess && Compare(Last().UseItemDict.Count()); }

bool UseItemsCount::CheckCondition() {
  return Last().IsSuccess && std::ranges::all_of(_paramValueList, [this](const std::string& item) {
           const std::vector<std::string> parts = Split(item, '-');
           if (parts.size() < 2) return false;
           const std::optional<int> id = TryParse<int>(parts[0]), count = TryParse<int>(parts[1]);
           const int* used = id && count ? Last().UseItemDict.Find(*id) : nullptr;
           return used && AttribHelper::Test(*used, *count, _compareOp);
         });
}
