#pragma once
#include "config/RowSheet.h"

class PayerLevelData : public TamberUtils::CSVData {
 public:
  std::string PayTypeName;
  std::string AddPay;  // "MIN,MAX", both included; without a comma, any sum matches
};

/// Divides the players into levels by the sum of their payments. The first row that matches is used.
class PayerLevelSheet : public KeyedSheet<PayerLevelData, &PayerLevelData::PayTypeName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/PayerLevel";
  PayerLevelSheet() : KeyedSheet(CONFIG_PATH, 4) {}
  static constexpr const char* ALLPAYERTYPETAG = "ALL";

  Shared<const PayerLevelData> GetPayerLevelData(const std::string& PayTypeName) const;
  /// Returns an empty text if no level matches.
  std::string GetPayerLevelNamesByPayAmount(double paySum) const;
  std::string GetPlayerPayType() const;
  /// Returns all levels, rotated so that `preferredType` comes first.
  TamberUtils::Rows<PayerLevelData> SortByPreferredType(const std::string& preferredType) const;
};
