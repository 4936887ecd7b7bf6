#pragma once
#include "config/RowSheet.h"

class PayerLevelData : public TamberUtils::CSVData {
 public:
  std::string PayTypeName;
  std::string AddPay;  // lowest and highest sum, both included. Without a comma it takes every sum
};

/// Sorts players by what they have paid in all. The first row that fits holds.
class PayerLevelSheet : public KeyedSheet<PayerLevelData, &PayerLevelData::PayTypeName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/PayerLevel";
  PayerLevelSheet() : KeyedSheet(CONFIG_PATH, 4) {}
  static constexpr const char* ALLPAYERTYPETAG = "ALL";

  Shared<const PayerLevelData> GetPayerLevelData(const std::string& PayTypeName) const;
  /// Empty when no level fits.
  std::string GetPayerLevelNamesByPayAmount(double paySum) const;
  std::string GetPlayerPayType() const;
  /// All levels in their order, turned round so that this one comes first.
  TamberUtils::Rows<PayerLevelData> SortByPreferredType(const std::string& preferredType) const;
};
