#pragma once

namespace Protocol {
class PurchaseInfo;
}

/// One purchase in the store.
struct UserPaymentRecord {
  Protocol::PurchaseInfo ToPurcahseInfo() const;
  static UserPaymentRecord Parse(const Protocol::PurchaseInfo& info);

  bool operator==(const UserPaymentRecord&) const = default;

  int payTime = 0;
  std::string commodityName;  // the product's id in the shop sheet
  float price = 0;
};
