#include "player/UserPaymentRecord.h"

#include "LoginAccount.pb.h"

Protocol::PurchaseInfo UserPaymentRecord::ToPurcahseInfo() const {
  Protocol::PurchaseInfo info;
  info.set_purchasetime(payTime);
  info.set_commodityname(commodityName);
  info.set_price(price);
  return info;
}

UserPaymentRecord UserPaymentRecord::Parse(const Protocol::PurchaseInfo& info) {
  return {info.purchasetime(), info.commodityname(), info.price()};
}
