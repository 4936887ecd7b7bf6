#pragma once
#include "framework/SimpleSingleton.h"

/// Offers at a lower price.
class GiftOnSaleManager : public SimpleSingleton<GiftOnSaleManager> {
 public:
  bool CheckPopSpecialOfferGift() { return false; }  // TODO: with the shop.
};
