/*
 * Answers questions about the items of a bonus from the rows grouped by bonus id. Counting, access
 * by index and the search for gold only read the group, and the variant with coins works on a
 * copy. Sorting changes the group itself, so an index passed to GetBonusItemInfoData() can mean
 * another row afterwards.
 */
#include "config/sheets/items/BonusItemInfoSheet.h"

#include "config/ConfManager.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"

namespace {

bool IsGold(const Shared<const BonusItemInfoData>& line) { return line->ItemId == BonusItemInfoSheet::ConstGoldID; }

}  // namespace

RowGroup<BonusItemInfoData> BonusItemInfoSheet::GetBonusItemInfoDataList(int BonusId) const { return Find(BonusId); }

int BonusItemInfoSheet::GetBonusItemInfoCount(int bonusId) const {
  auto lines = GetBonusItemInfoDataList(bonusId);
  return lines ? static_cast<int>(lines->size()) : 0;
}

Shared<const BonusItemInfoData> BonusItemInfoSheet::GetBonusItemInfoData(int bonusId, int index) const {
  auto lines = GetBonusItemInfoDataList(bonusId);
  // An index outside the group gives null, as a missing group does.
  return lines && index >= 0 && index < std::ssize(*lines) ? (*lines)[index] : nullptr;
}

TamberUtils::Rows<BonusItemInfoData> BonusItemInfoSheet::GetBonusItemInfoDataListWithCoin(int BonusId,
                                                                                          int coinCount) const {
  TamberUtils::Rows<BonusItemInfoData> lines;
  // Id 0 means no bonus here, so the result then consists of the added gold row alone.
  if (auto own = BonusId != 0 ? GetBonusItemInfoDataList(BonusId) : nullptr) lines = *own;
  // The row is added even if `coinCount` is 0.
  if (std::ranges::none_of(lines, IsGold))
    lines.push_back(std::make_shared<BonusItemInfoData>(BonusId, ConstGoldID, coinCount));
  return lines;
}

int BonusItemInfoSheet::GetGoldCountByBonusID(int bonusId) const {
  auto lines = GetBonusItemInfoDataList(bonusId);
  if (!lines) return 0;
  // Only the first gold row counts. The quantities of further ones aren't added.
  auto gold = std::ranges::find_if(*lines, IsGold);
  return gold == lines->end() ? 0 : (*gold)->Quantity;
}

RowGroup<BonusItemInfoData> BonusItemInfoSheet::GetSortBonusItemInfoDataList(int bonusId) const {
  auto lines = GetBonusItemInfoDataList(bonusId);
  if (!lines) return nullptr;
  auto items = ConfManager::Instance()->LoadItemBaseInfoSheet();
  auto priority = [&](const Shared<const BonusItemInfoData>& line) {
    auto item = items->GetItemBaseInfoData(line->ItemId);
    // Items that the item sheet doesn't contain rank as priority 0.
    return item ? item->Priority : 0;
  };
  // Rows of equal priority keep their current order, so sorting again changes nothing.
  SortStable(*lines, [&](const auto& a, const auto& b) { return priority(a) > priority(b); });
  return lines;
}
