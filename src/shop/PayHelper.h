#pragma once
#include "framework/SimpleSingleton.h"

namespace Tessel::Vesmer {

/// Runs purchases through the store.
class PayHelper : public SimpleSingleton<PayHelper> {
 public:
  bool CheckUnfinishPurchase() { return false; }  // TODO: with the shop.
  /// In Toman.
  std::string GetProductPriceStr(const std::string&) { return "Unknown"; }  // TODO: with the shop.
};

}  // namespace Tessel::Vesmer
