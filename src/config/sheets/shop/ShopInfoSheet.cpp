/*
 * Searches the products by their various ids, by pack type and by payer type. The three fetch
 * functions divide products by PayerType: "0" first, then the player's own level, then the other
 * levels from PayerLevelSheet. For a support pack, GetRandomGiftByPayLevel() turns the payment
 * into a level, gets the packs of the kind from GetShopInfoDatasByType() and draws one that fits
 * the level.
 */
#include "config/sheets/shop/ShopInfoSheet.h"

#include "config/ConfManager.h"
#include "config/sheets/shop/PayerLevelSheet.h"

Shared<const ShopInfoData> ShopInfoSheet::GetShopInfoData(const std::string& BuyId) const { return Find(BuyId); }

Shared<const ShopInfoData> ShopInfoSheet::GetShopInfoDataByBonusId(int bonusId) const {
  if (!CheckIndexed()) return nullptr;
  // BonusId isn't the key of the sheet, so the rows are scanned until one matches.
  for (const auto& [id, row] : DataDict)
    if (row->BonusId == bonusId) return row;
  return nullptr;
}

Shared<const ShopInfoData> ShopInfoSheet::GetShopDataByPlatformBuyId(const std::string& actualProductId) const {
  // The search runs on the sheet that ConfManager loads, not on the rows of this object.
  return ConfManager::Instance()->LoadShopInfoSheet()->First(
      [&](const ShopInfoData& row) { return row.BuyIdAndroidRel == actualProductId; });
}

std::optional<std::string> ShopInfoSheet::GetBuyIdBySdkSku(const std::string& sku) const {
  // Either Android id may match. The result is the BuyId, which is the key for GetShopInfoData().
  auto product = First([&](const ShopInfoData& row) { return row.BuyIdAndroid == sku || row.BuyIdAndroidRel == sku; });
  return product ? std::optional(product->BuyId) : std::nullopt;
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopInfoDatas() const { return DataArray; }

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopDatasByPackType(const std::string& packType) const {
  return Where([&](const ShopInfoData& row) { return row.PackType == packType; });
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopDatasByPayerType(const std::string& packType) const {
  return GetShopDatasByPackType(packType);
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopDataByPayerType(const std::string& payerType) const {
  return Where([&](const ShopInfoData& row) { return row.PayerType == payerType; });
}

// The payer type is the first parameter, although the name mentions the pack type first. Both are
// strings, so swapped arguments still compile.
TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopDatasByPackTypeAndPayerType(const std::string& payerType,
                                                                                  const std::string& packType) const {
  return Where([&](const ShopInfoData& row) { return row.PackType == packType && row.PayerType == payerType; });
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetShopDatasByPackTypeAndPayerTypeAndBonus(
    const std::string& payerType, const std::string& packType, const std::vector<int>& bonus) const {
  auto rows = GetShopDatasByPackTypeAndPayerType(payerType, packType);
  // Keeps the rows whose BonusId is in the list, so an empty list gives an empty result.
  std::erase_if(rows, [&](const auto& row) { return std::ranges::count(bonus, row->BonusId) == 0; });
  return rows;
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetInitialFetchDatas() const { return GetShopDataByPayerType("0"); }

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetFirstFetchDatas(const std::string& preferredPayerType) const {
  return GetShopDataByPayerType(preferredPayerType);
}

TamberUtils::Rows<ShopInfoData> ShopInfoSheet::GetAdditionalFetchDatas(const std::string& preferredPayerType) const {
  TamberUtils::Rows<ShopInfoData> rows;
  // The preferred level is skipped because GetFirstFetchDatas() covers it. With levels A, B, C and
  // B preferred, the products of C come first, then those of A.
  for (const auto& level : ConfManager::Instance()->LoadPayerLevelSheet()->SortByPreferredType(preferredPayerType))
    if (level->PayTypeName != preferredPayerType)
      std::ranges::copy(GetShopDataByPayerType(level->PayTypeName), std::back_inserter(rows));
  return rows;
}

RowGroup<ShopInfoData> ShopInfoSheet::GetShopInfoDatasByType(ActGiftType agt) const {
  if (!CheckIndexed()) return nullptr;
  // Step becomes "320", so the bonus ids 320 and 32015 both belong to it.
  const std::string digits = ToText(static_cast<int>(agt));
  // Stays null until the first match, which is how the check after the loop detects that there are
  // none.
  RowGroup<ShopInfoData> gifts;
  for (const auto& [id, row] : DataDict)
    if (row->PackType.find("support") != std::string::npos && ToText(row->BonusId).starts_with(digits)) Put(row, gifts);
  if (!gifts) Log::Error("no such bonus startwith {}", digits);
  return gifts;
}

Shared<const ShopInfoData> ShopInfoSheet::GetRandomGiftByPayLevel(ActGiftType agt, double payAmount) const {
  const std::string level = ConfManager::Instance()->LoadPayerLevelSheet()->GetPayerLevelNamesByPayAmount(payAmount);
  // Without a level no pack can be chosen, so the search is skipped.
  RowGroup<ShopInfoData> gifts = level.empty() ? nullptr : GetShopInfoDatasByType(agt);
  if (!gifts) return nullptr;
  // Erasing doesn't touch the sheet, because GetShopInfoDatasByType() builds a new group on each
  // call.
  std::erase_if(*gifts, [&](const auto& gift) { return gift->PayerType != level; });
  return gifts->empty() ? nullptr : (*gifts)[Random::Int(static_cast<int>(gifts->size()))];
}
