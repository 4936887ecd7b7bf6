/*
 * Maps a sum of payments to the name of a payer level and can reorder the levels for a preferred
 * one. GetPlayerPayType() feeds the current player's payments into the same lookup.
 */
#include "config/sheets/shop/PayerLevelSheet.h"

#include "player/UserPaymentManager.h"

Shared<const PayerLevelData> PayerLevelSheet::GetPayerLevelData(const std::string& PayTypeName) const {
  return Find(PayTypeName);
}

std::string PayerLevelSheet::GetPayerLevelNamesByPayAmount(double paySum) const {
  if (!CheckIndexed()) return "";
  // The sum is made of floats. Without rounding, 49.99 could be above the limit of a level that ends at 49.99.
  paySum = std::round(paySum * 100) / 100;
  auto level = First([&](const PayerLevelData& row) {
    std::vector<std::string> bounds = Split(row.AddPay, ',');
    if (bounds.size() == 1) return paySum >= 0;
    // A bound that isn't a number counts as 0, so "5,x" matches no sum.
    return TryParse<double>(bounds[0]).value_or(0) <= paySum && paySum <= TryParse<double>(bounds[1]).value_or(0);
  });
  return level ? level->PayTypeName : "";
}

std::string PayerLevelSheet::GetPlayerPayType() const {
  return GetPayerLevelNamesByPayAmount(UserPaymentManager::Instance()->GetPayMoneyOfComsumption(-1));
}

TamberUtils::Rows<PayerLevelData> PayerLevelSheet::SortByPreferredType(const std::string& preferredType) const {
  TamberUtils::Rows<PayerLevelData> levels = DataArray;
  // Levels A, B, C with B preferred become B, C, A. An unknown type leaves the order unchanged,
  // because find() then returns the end.
  std::ranges::rotate(levels, std::ranges::find(levels, preferredType, &PayerLevelData::PayTypeName));
  return levels;
}
