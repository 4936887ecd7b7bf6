#pragma once
#include "framework/SimpleSingleton.h"

/// Offers at a lower price.
class GiftOnSaleManager : public SimpleSingleton<GiftOnSaleManager> {
 public:
  bool CheckPopSpecialOfferGift() { return false; }  // TODO: with the shop.

 private:
  template <class T>
  static void ClampListInMaxShowCount(std::vector<T>& list, int maxCount) {
    if (std::ssize(list) > maxCount) list.erase(list.begin() + maxCount, list.end());
  }
};
